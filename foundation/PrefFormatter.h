#pragma once

namespace quillow {

// The rewards of the first seven days, as earlier versions kept them.
class PrefFormatter {
public:
    static int GetDay7RewardIndex();  // The first day without its reward, from 0; 7 when there is none.
    static void SetDay7Reward(int day7RewardIndex);
};

}  // namespace quillow
