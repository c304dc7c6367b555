// Shows one of several options and, when it is tapped, all of them to choose from.
#pragma once
#include <string>
#include <vector>

#include "engine/data/Event.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/Control.h"

namespace quillow {

class Label;

class Dropdown : public Control, public TapHandler {
public:
    Label* caption = nullptr;
    Node* list = nullptr;  // Seen while it is open: below, or above where the screen ends too soon.
    Node* item = nullptr;  // In the list: a Button with a Label, of which each option gets a copy.
    ActionName onChange;
    Event<int> changed;

    const std::vector<std::string>& Options() const { return options; }
    void SetOptions(std::vector<std::string> newOptions);
    int Value() const { return value; }  // -1 without options.
    void SetValue(int wanted);           // Kept within the options. Raises the change at once, when it is one.
    bool IsOpen() const;
    void Open();
    void Close();
    static bool IsAnyOpen();
    static bool CloseAny();  // What is open, as for the back key. False: none was.

    void Describe(Fields& fields) override;
    void OnTap(PointerEvent& event) override;

private:
    void Created() override;
    void Disabled() override { Close(); }
    void ShowCaption();
    void AddCurtain(Node& screen);
    void PlaceList(const Node& screen);

    static Handle<Dropdown> opened;  // Last.

    std::vector<std::string> options;
    int value = -1;
    bool isListAbove = false;
    std::vector<Handle<Node>> added;  // Its rows and the curtain, while it is open.
    std::vector<Subscription> clicks;
};

}  // namespace quillow
