#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "editor/level/EditCtrl.h"

namespace quillow {

class Image;
class Label;

// One thing that designers can paint. Its button has its name.
struct PaletteEntry {
    const char* name;
    const char* label;
    BlockInfo block{};  // Of the type NONE: what covers a cell is painted.
    LayerInfo layer{};
    bool keepsColor = false;              // It comes in the colour that was chosen before.
    int leastLife = 0, greatestLife = 0;  // Between which designers choose; none when equal.
    const char* picture = nullptr;        // None: that of its kind.
    float angle = 0;                      // Of the picture, in degrees.
};

// Pictures of all that can stand on a board, in groups. A tap makes one what the pointer paints.
class EditPalette : public Component {
public:
    struct Group {
        const char* title;
        std::vector<PaletteEntry> entries;
    };
    static const std::vector<Group>& Groups();
    // Of what cannot be painted: its name in the code.
    static std::string LabelOf(BlockKind kind);
    static std::string LabelOf(LayerType layer);
    static std::string LabelOf(BlockColor color);

    bool Choose(std::string_view name);  // By the name in the code or the one that it shows; false: there is none.
    void ChangeLife(int difference);     // Of what is chosen, within its bounds.

    void Describe(Fields& fields) override;

private:
    struct Item {
        PaletteEntry entry;  // With the life that was chosen for it.
        Label* name;
        Image *plate, *picture, *symbol;
    };

    void Created() override;
    void Add(const PaletteEntry& entry, Node& grid);
    void Select(size_t index);
    void Show();

    EditCtrl* editCtrl = nullptr;
    Node* list = nullptr;
    Image* currentPicture = nullptr;
    Label* currentName = nullptr;
    Label* currentLife = nullptr;
    Node* lifeButtons = nullptr;

    std::vector<Item> items;
    std::optional<size_t> current;  // What the pointer paints.
    BlockColor color{};             // Chosen last.
    std::vector<Subscription> clicks;
};

}  // namespace quillow
