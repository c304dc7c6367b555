// Where the popup manager gets its popups from.
#pragma once
#include <map>
#include <string>

#include "engine/data/Handle.h"

namespace quillow {

class Node;
class PopupHandler;

class IPopupMemoryPolicy {
public:
    virtual ~IPopupMemoryPolicy() = default;
    virtual PopupHandler* LoadPopup(const std::string& popupName) = 0;  // Hidden. Null when there is none.
    virtual bool DestroyPopup(const std::string& popupName) = 0;        // False: it came from elsewhere.
};

// Makes each popup from the template of its name.
class PopupInstantiatePolicy : public IPopupMemoryPolicy {
public:
    PopupHandler* LoadPopup(const std::string& popupName) override;
    bool DestroyPopup(const std::string& popupName) override;

private:
    Handle<Node> popupParent;
    std::map<std::string, Handle<Node>> popupInstances;
};

// Borrows them from the item pool.
class PopupPoolPolicy : public IPopupMemoryPolicy {
public:
    PopupHandler* LoadPopup(const std::string& popupName) override;
    bool DestroyPopup(const std::string& popupName) override;

private:
    std::map<std::string, Handle<Node>> popupInstances;
};

}  // namespace quillow
