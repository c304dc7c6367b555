#include "shell/Game.h"

#include "engine/Node.h"
#include "engine/Resources.h"

namespace quillow {

void StartGame()
{
    Resources::Instantiate("QuestionBox", Node::Root());
    Resources::Instantiate("FirstPage", Node::Root());
}

}  // namespace quillow
