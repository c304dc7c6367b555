#pragma once
#include <string>
#include <vector>

#include "ui/ScreenHandler.h"

namespace quillow {

class Image;
class Toggle;

// One question that fills the screen, outside the popups of the game.
class ConsentPage : public ScreenHandler {
public:
    static ConsentPage& Open(const std::string& templateName);

    // Whether the player agreed instead of closing it. The page stays, for its owner to destroy. False, too, when it is
    // gone before it was answered.
    Task<bool> Answer();

    // For another page that takes its place.
    std::vector<bool> Switches() const;
    void SetSwitches(const std::vector<bool>& areOn);

    void Describe(Fields& fields) override;
    void OnEscape() override { state = State::Closed; }
    bool IsAboveLock() const override { return true; }

protected:
    virtual bool MayAgree() const;  // All that is required is on.
    virtual void Record() {}        // What was agreed to.
    void ShowButton();

private:
    enum class State { Asking, Agreed, Closed };

    void Update() override;
    void OnClickAgree();
    void PointAtMissing();  // A tap on the pale button asks for what is still off.

    std::vector<Toggle*> required;
    std::vector<Toggle*> optional;  // The button is pale until these are on, too, yet works without.
    Image* button = nullptr;
    State state = State::Asking;
};

// Before the first game: the terms, and in some countries advertising that is chosen for the player.
class ConsentTerms : public ConsentPage {
public:
    void Describe(Fields& fields) override;
    void OnEscape() override;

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
