// A phone with the ad manager and a network that does what the test says.
#pragma once
#include "ads/AdManager.h"
#include "ads/AdMobMediationHelper.h"
#include "ads/AdWatchdogs.h"
#include "ads/HouseAdNetwork.h"
#include "engine/data/EnumName.h"
#include "foundation/ScreenLock.h"
#include "platform/PlatformContext.h"
#include "platform/services/PlatformAnalytics.h"
#include "tests/platform/PhoneFixture.h"

namespace quillow {

// Nothing happens by itself. The last advertisement that was made of each type answers.
struct TestNetwork : AdNetwork {
    struct TestItem : Item {
        std::function<void(const AdEvent&)> listener;
        Extras extras;
        bool isLoaded = false, isShown = false;
        std::string adapterName = "Other";

        // Answers nothing: a load ends when the test raises Loaded or FailedToLoad.
        void Load(const Extras& given) override { extras = given; }
        bool IsLoaded() const override { return isLoaded; }
        void Show() override { isShown = true; }
        void Hide() override { isShown = false; }
        std::string AdapterName() const override { return adapterName; }
        std::string ResponseId() const override { return ""; }
    };

    std::function<void(std::vector<Adapter>)> onStarted;
    // Make gives the items away to its caller, so these pointers only borrow them. The next item
    // of a type takes the place of the last one.
    std::map<AdType, TestItem*> items;
    std::map<AdType, int> madeCounts;

    void Start(std::function<void(std::vector<Adapter>)> answer) override { onStarted = std::move(answer); }
    std::unique_ptr<Item> Make(const Unit& unit, std::function<void(const AdEvent&)> listener) override
    {
        auto item = std::make_unique<TestItem>();
        item->listener = std::move(listener);
        items[unit.type] = item.get();
        ++madeCounts[unit.type];
        return item;
    }
    int GetBannerHeight(AdSize) override { return 147; }
    void SetMuted(bool) override {}

    // From another thread, as networks do; the game hears of it in the next frame.
    void Raise(AdType type, const AdEvent& event)
    {
        // at throws for a type of which nothing has been made yet.
        TestItem& item = *items.at(type);
        if (event.kind == AdEvent::Loaded) item.isLoaded = true;
        // Joined before the step, so the event is sure to be waiting when the frame runs. The item
        // is not touched after that, as the frame may drop it.
        std::thread([&] { item.listener(event); }).join();
        Phone::Step();
    }
    void Raise(AdType type, std::initializer_list<AdEvent::Kind> kinds)
    {
        for (const AdEvent::Kind kind : kinds) Raise(type, {.kind = kind});
    }
};

struct Ads : Phone {
    Ads()
    {
        PlatformAnalytics::onEvent.Clear();
        Module::AddModuleContext<PlatformContext>().Initialize();
        manager.SetMediationHelper(std::make_unique<AdMobMediationHelper>());
    }
    ~Ads()
    {
        // The modules go first, while the network they use and the string their callbacks write to
        // are still there.
        Module::RemoveAll();
        AdNetwork::Use<HouseAdNetwork>();
        // A test may end in the middle of a show, as the one about analytics does, and the lock
        // would pass on to the next test.
        ScreenLock::Unlock();
    }
    void Start()
    {
        // Initialize is what fills onStarted, so it must come before the call below. The step then
        // lets the first ads be made.
        manager.Initialize();
        network.onStarted({});
        Step();
    }
    std::function<void(Video::Result)> NoteVideo()
    {
        return [this](Video::Result result) { results += EnumName(result) + " "; };
    }
    std::function<void(Interstitial::Result)> NoteInterstitial()
    {
        return [this](Interstitial::Result result) { results += EnumName(result) + " "; };
    }
    // Leaves the string empty, so a check sees just what came since the one before.
    std::string TakeResults() { return std::exchange(results, {}); }

    // Declared ahead of manager, so that the test network is in use before the manager exists.
    TestNetwork& network = AdNetwork::Use<TestNetwork>();
    AdManager& manager = Module::AddModuleContext<AdManager>();
    std::string results;
};

}  // namespace quillow
