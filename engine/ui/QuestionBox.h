// Draws the question that the device keeps waiting, where the system has no question boxes of its own.
// The template "QuestionBox" stands in the scene all the time and shows itself when there is one.
#pragma once
#include "engine/scene/Component.h"

namespace quillow {

class Label;

class QuestionBox : public Component {
public:
    void Describe(Fields& fields) override;

private:
    void Update() override;

    Node* panel = nullptr;
    Label* title = nullptr;
    Label* text = nullptr;
    Label* yes = nullptr;
    Label* no = nullptr;
    Node* noButton = nullptr;
};

}  // namespace quillow
