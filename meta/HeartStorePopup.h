#pragma once

namespace quillow {

// The popup "HeartStorePopup" sells lives, and offers one for nothing: from the inbox, else for a video.
//
//  PopupManager::Show("HeartStorePopup", HeartStorePopup::Param{HeartStorePopup::FREE_HEART_TYPE::VIDEO});
struct HeartStorePopup {
    enum class FREE_HEART_TYPE {
        INBOX,
        VIDEO  // Leaves the inbox out.
    };
    struct Param {
        FREE_HEART_TYPE HeartType = FREE_HEART_TYPE::INBOX;
    };
    static constexpr int HEART_PRICE = 180;
};

}  // namespace quillow
