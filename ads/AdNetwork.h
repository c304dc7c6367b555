#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "ads/Ad.h"
#include "platform/services/OutsideService.h"

namespace quillow {

// What the network tells of an advertisement.
struct AdEvent {
    enum Kind { Loaded, FailedToLoad, Opening, Impression, Rewarded, Closed, FailedToShow, Paid };
    enum class Precision { Unknown, Estimated, PublisherProvided, Precise };

    Kind kind;
    std::string reason{};  // Of a failure.
    // What was paid.
    Precision precision = Precision::Unknown;
    int64_t micros = 0;  // Millionths of the currency.
    std::string currency{};
};

// The outside service that has the advertisements. It answers on threads of its own.
class AdNetwork : public OutsideService<AdNetwork> {
public:
    static std::unique_ptr<AdNetwork> MakeRecording();  // Our own network, with our own films.

    struct Adapter {  // Another network behind this one.
        std::string name;
        bool isReady;
    };
    virtual void Start(std::function<void(std::vector<Adapter>)> onStarted) = 0;

    struct Unit {
        AdType type;
        std::string key;
        // Of a banner.
        AdSize size = AdSize::None;
        BannerEdge edge = BannerEdge::Bottom;
    };
    using Extras = std::map<std::string, std::string>;

    // One advertisement, to be shown once; a banner as often as wanted. It goes when it is destroyed.
    class Item {
    public:
        virtual ~Item() = default;
        virtual void Load(const Extras& extras) = 0;
        virtual bool IsLoaded() const = 0;
        virtual void Show() = 0;
        virtual void Hide() = 0;  // Of a banner.
        // Known once it is loaded.
        virtual std::string AdapterName() const = 0;
        virtual std::string ResponseId() const = 0;
    };
    virtual std::unique_ptr<Item> Make(const Unit& unit, std::function<void(const AdEvent&)> listener) = 0;

    virtual int GetBannerHeight(AdSize size) = 0;  // Pixels.
    virtual void SetMuted(bool isMuted) = 0;
};

}  // namespace quillow
