#pragma once
#include <optional>
#include <vector>

#include "ui/ScreenHandler.h"

namespace quillow {

class IPopupAnimation;

// The base of all popups; stands on the first object of the popup's template.
class PopupHandler : public ScreenHandler {
public:
    // Closes this popup, wherever it lies in the stack, and hands the answer to the one who opened it. While another
    // popup opens or closes it waits, and the first answer counts.
    void Close(ScreenValue answer = {});
    void CloseByClick(ScreenValue answer = {});  // With the sound of a button.

    virtual void OnClickClose() { CloseByClick(); }
    virtual void OnClickCurtain() { Close(); }  // A tap beside the popup: no answer, whatever OnClickClose does.
    void OnEscape() override { OnClickClose(); }

    bool isPlayingAnimation = false;  // For the popups themselves; nothing here reads or sets it.

    // --- For the popup manager
    virtual bool IsActivePopup() const;
    IPopupAnimation* GetAnimation() const;  // None: it is there at once.

    // Sorting orders of all that it has above the page. Lifted above another popup, they keep their steps.
    int GetSortingOrder();
    void AddSortingOrder(int value);  // To the orders of the template.
    void ResetSortingOrder();

private:
    struct SortingObject {
        Handle<Node> node;
        int initialValue;
    };
    std::vector<SortingObject>& SortingObjects();

    std::optional<std::vector<SortingObject>> sortingObjects;
};

// Stands beside any popup and gives buttons the operations that all popups have.
class PopupButtons : public Component {
public:
    void Describe(Fields& fields) override;
};

}  // namespace quillow
