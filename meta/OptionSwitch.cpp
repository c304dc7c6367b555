/*
 * Draws and flips a switch for one on/off option of the player. Each option has a row in a table:
 * where the record keeps it, its icon, and what has to happen after a change. The component finds
 * its row by the option set in its fields. A click changes the record, saves it, applies the
 * change and then draws from the record again.
 */
#include "engine/data/EnumName.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "foundation/Root.h"
#include "meta/GameAlarm.h"
#include "ui/ResourceCaches.h"
#include "ui/sound/GameSound.h"
#include "ui/sound/SoundHelper.h"

namespace quillow {
namespace {

enum class Option { bgm, sfx, notice };
std::span<const ChoiceName> NamesOf(Option)
{
    return ChoicesOf<Option>();
}

struct OptionKind {
    bool OptionsRecord::* choice;
    std::string icon;
    Vector2 iconPlace, iconPlaceOff;  // The note leans to one side.
    // Called with the new value after it is saved. The rows for sound ignore it, so the record
    // must be changed before.
    void (*apply)(bool isOn);
};
const OptionKind optionKinds[] = {
    {&OptionsRecord::bgm, "icon_bgm", {5, 2}, {0, 2}, [](bool) { GameSound::BGMSetting(); }},
    {&OptionsRecord::sfx, "icon_sfx", {0, 2}, {0, 2}, [](bool) { GameSound::SFXSetting(); }},
    {&OptionsRecord::notice,
     "icon_push",
     {0, 2},
     {0, 2},
     [](bool isOn) { isOn ? GameAlarm::RegisterAlarm() : GameAlarm::AllUnRegister(); }},
};

// Tests the count: with three rows, `Option(3)` must have no name. A fourth option without a row
// stops the build. The order is up to whoever edits the table, as `Kind` uses the option's number
// as index.
static_assert(NameOfValue<Option(std::size(optionKinds))>().empty(), "Each option needs a row, in the same order");

// Switches one of the player's options, which are saved at once, and shows how it stands.
class OptionSwitch : public Component {
    void Describe(Fields& fields) override
    {
        fields("option", option);
        fields("icon", icon);
        fields("ground", ground);
        fields("groundOn", groundOn);
        fields("groundOff", groundOff);
        fields.Action("OnClickSwitch", [this] { OnClickSwitch(); });
    }
    void Enabled() override { Show(); }

    const OptionKind& Kind() const { return optionKinds[size_t(option)]; }

    void OnClickSwitch()
    {
        SoundHelper::Play("button_click");
        DataRoot* data = Root::Data();
        if (!data) return;
        // A reference into the record. With a copy, the flip would not reach what is saved next.
        bool& isOn = data->options.Record().*Kind().choice;
        isOn = !isOn;
        data->options.SaveContext();
        Kind().apply(isOn);
        Show();
    }

    void Show()
    {
        DataRoot* data = Root::Data();
        // Without data the switch is drawn as on. An `sfx` that is off shows "icon_sfx_off" on
        // "slab_gray".
        const bool isOn = !data || data->options.Record().*Kind().choice;
        icon->SetSprite(SpriteCacheHelper::Get(Kind().icon + (isOn ? "" : "_off")));
        icon->GetNode().Rect()->SetAnchoredPosition(isOn ? Kind().iconPlace : Kind().iconPlaceOff);
        ground->SetSprite(SpriteCacheHelper::Get(isOn ? groundOn : groundOff));
    }

    Option option = Option::bgm;
    Image* icon = nullptr;
    Image* ground = nullptr;
    std::string groundOn = "slab_green", groundOff = "slab_gray";
};
const Registered<OptionSwitch> optionSwitch("OptionSwitch");

}  // namespace
}  // namespace quillow
