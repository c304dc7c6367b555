#pragma once
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <string>

namespace quillow {

// What other tools wrote into a text beside the fields that a record describes. A record that has a member
// `OtherMembers others{}` carries it along, and gives it back at its end when it is written as a text.
using OtherMembers = std::shared_ptr<const nlohmann::ordered_json>;

// A record with a place for them, for whoever reads and writes it.
template <class T>
struct WithOthers : T {
    OtherMembers others{};
};

bool HasMember(const OtherMembers& others, const std::string& name);

}  // namespace quillow
