// What players have done so far, as analytics counts it: "AEO_LEVEL" the levels cleared, "AEO_CONT" the continues,
// "AEO_INADS" and "AEO_RVADS" the ads watched, "AEO_GETC" and "AEO_USEC" the worth of coins gained and used.
#pragma once
#include <string>
#include <vector>

#include "analytics/ActionEvent.h"
#include "foundation/Item.h"

namespace quillow {

class Fields;

struct ActionEventConfig {
    std::string key;
    int cv30BoundaryValue = 0;

    void Describe(Fields& fields);
};

class ActionEventManager {
public:
    static void BeforeSceneLoad();  // Once. Also begins to count the time of play.

    // An unknown key is logged and does nothing.
    static void AddValue(const std::string& key, int value);
    static void SetValue(const std::string& key, int value);  // Does nothing when it has been higher.
    static ActionEvent* GetActionEvent(const std::string& key);

    static void OnReadyActionEventConfig(const std::vector<ActionEventConfig>& configs);  // The remote settings.

    static inline std::string coinInventoryId = ITEMNAME::COIN;  // The item whose worth counts.
};

}  // namespace quillow
