#pragma once

namespace quillow {

// The offer for who gives up a level. After each answer it rests a while.
//
//  if (DontGiveUp::IsDontGiveUp()) {
//      const DontGiveUpPopup::Param offer{BundlePopup::From::ByClear, DontGiveUpPopup::TypeOf(DontGiveUp::Step())};
//      DontGiveUp::SetResult((co_await PopupManager::QueueAsync("DontGiveUpPopup", offer)).Or(false));
//  }
class DontGiveUp {
public:
    static bool IsDontGiveUp();  // To be asked once for each time the player gives up.
    static int Step();           // 1: the last one was taken.
    static void SetResult(bool isTaken);
};

}  // namespace quillow
