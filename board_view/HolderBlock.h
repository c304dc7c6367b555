#pragma once
#include "board_view/AnimatedBlock.h"

namespace quillow {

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

}  // namespace quillow
