// The services of others that the game uses: each behind a small interface, with a form that only records.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/AtReset.h"

namespace quillow {

// `class SupportDesk : public OutsideService<SupportDesk>` says with `MakeRecording` which form is there until another
// is put in its place.
template <class Interface>
class OutsideService {
public:
    virtual ~OutsideService() = default;

    static Interface& Get()
    {
        if (!current) current = Interface::MakeRecording();
        return *current;
    }
    template <class T>
    static T& Use()
    {
        auto made = std::make_unique<T>();
        T& service = *made;
        current = std::move(made);
        return service;
    }

protected:
    OutsideService()
    {
        static const AtReset atReset([] { current.reset(); });
    }

private:
    static inline std::unique_ptr<Interface> current;
};

// What the recording forms were asked, in order: "AppServices.SetUserId 0f8f". May be used from any thread.
class ServiceRecord {
public:
    static void Add(std::string line);  // The last thousand are kept.
    static std::vector<std::string> Take();
};

}  // namespace quillow
