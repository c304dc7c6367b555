#pragma once
#include <map>
#include <string>
#include <vector>

#include "editor/inspector/MobileGUILayoutOption.h"
#include "engine/scene/Node.h"

namespace quillow {

class RoriduRodedezuzElementBase;

// The elements of one panel. A pass takes them in the order in which they are to stand; they are made when there are
// too few, and rest while no pass wants them. An element stays with its label, so that rows which come and go between
// others never put what the user is writing into another row.
class ElementPool {
public:
    void Begin(Node& content);
    void End();

    enum class Match {
        Label,
        Kind  // For those in which nothing is kept that the user does.
    };
    RoriduRodedezuzElementBase& Take(const char* templateName, const std::string& label, MobileGUILayoutOption option,
                                     Match match = Match::Label);

    void OpenGroup(const char* templateName, MobileGUILayoutOption option);
    bool CloseGroup(const char* templateName);  // False: another kind was open. It is closed all the same.

private:
    struct Kind {
        std::vector<RoriduRodedezuzElementBase*> elements;
        size_t next = 0;  // Where the element after the last one taken is, as a rule the one that is wanted.
    };
    struct Group {
        Node* node;
        const char* templateName;
        size_t count;  // Of its elements so far.
    };
    static RoriduRodedezuzElementBase* Find(Kind& kind, const std::string& label, Match match);

    std::map<std::pair<std::string, MobileGUILayoutOption>, Kind> kinds;  // An element keeps its lengths.
    std::vector<Group> groups;
};

}  // namespace quillow
