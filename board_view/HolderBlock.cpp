#include <algorithm>

#include "board/BlockHandler.h"
#include "board_view/AnimatedBlock.h"
#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"

namespace quillow {
namespace {

// A large piece that holds sweets. Each hit takes one.
class HolderBlock : public AnimatedBlock {
public:
    void Describe(Fields& fields) override;
    void SetData(BlockHandler& shown, Moment moment) override;
    void Play() override;
    Vector3 PartPosition(int part) const override;

private:
    // Whether the sweets go in their order, so that the life tells which are left, or the hits choose.
    enum class Taken { InOrder, ByChoice };
    friend std::span<const ChoiceName> NamesOf(Taken);

    bool IsTaken(size_t sweet) const;
    void ShowSweets();

    std::vector<Node*> sets;  // One for each direction or number of bottles in which the piece comes.
    const Node* sweets = nullptr;
    Taken taken = Taken::InOrder;
};

const Registered<HolderBlock> registered("HolderBlock");

std::span<const ChoiceName> NamesOf(HolderBlock::Taken)
{
    return ChoicesOf<HolderBlock::Taken>();
}

void HolderBlock::Describe(Fields& fields)
{
    AnimatedBlock::Describe(fields);
    fields("sets", sets);
    fields("taken", taken);
}

void HolderBlock::SetData(BlockHandler& shown, Moment moment)
{
    AnimatedBlock::SetData(shown, moment);
    const KindRow& kind = shown.Kind();
    const int wanted =
        kind.shape == PieceShape::Rect ? int(shown.info.blockColor) : shown.info.blockLife - kind.leastLife;
    const int number = std::clamp(wanted, 0, int(sets.size()) - 1);
    for (int i = 0; i < int(sets.size()); ++i) sets[size_t(i)]->SetActive(i == number);
    sweets = sets[size_t(number)];
    ShowSweets();
}

void HolderBlock::Play()
{
    ShowSweets();
    AnimatedBlock::Play();
}

bool HolderBlock::IsTaken(size_t sweet) const
{
    if (taken == Taken::ByChoice) return block->usedParts >> sweet & 1;
    return int(sweets->Children().size() - sweet) > block->info.blockLife + 1;
}

void HolderBlock::ShowSweets()
{
    for (size_t i = 0; i < sweets->Children().size(); ++i) sweets->Children()[i]->SetActive(!IsTaken(i));
}

Vector3 HolderBlock::PartPosition(int part) const
{
    const int count = int(sweets->Children().size());
    const int sweet = taken == Taken::ByChoice ? part : count - 1 - part;
    return sweets->Children()[size_t(std::clamp(sweet, 0, count - 1))]->Position();
}

}  // namespace
}  // namespace quillow
