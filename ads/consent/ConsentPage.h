#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace quillow {

class Image;
class Toggle;

// One question that fills the screen, outside the popups of the game. Only its own buttons end it.
class ConsentPage : public Component {
public:
    static ConsentPage& Open(const std::string& templateName);

    // Whether the player agreed instead of closing it. The page stays, for its owner to destroy. False, too, when it is
    // gone before it was answered.
    Task<bool> Answer();

    void Describe(Fields& fields) override;

protected:
    virtual bool MayAgree() const;  // All that is required is on.
    virtual void Record() {}        // What was agreed to.
    void ShowButton();

private:
    enum class State { Asking, Agreed, Closed };

    void OnClickAgree();

    std::vector<Toggle*> required;
    std::vector<Toggle*> optional;  // The button is pale until these are on, too, yet works without.
    Image* button = nullptr;
    State state = State::Asking;
};

// Before the first game: the terms, and in some countries advertising that is chosen for the player.
class ConsentTerms : public ConsentPage {
public:
    void Describe(Fields& fields) override;

private:
    void Record() override;

    Toggle* targetingAds = nullptr;  // Without it the stored answer stays.
};

// The same choice about advertising, later. It holds at once.
class ConsentTargetingAds : public ConsentPage {
public:
    void Describe(Fields& fields) override;

private:
    void Created() override;

    Toggle* targetingAds = nullptr;
};

}  // namespace quillow
