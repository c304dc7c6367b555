#pragma once
#include <functional>

#include "foundation/Singleton.h"

namespace quillow {

// Runs the session: finishes the start, gives new players their first coins and lives, and opens the first page.
class Director : public SingletonComponent<Director> {
public:
    static bool IsFirstSession();

    static bool IsTestDataSet();  // For developers.
    static void SetIsTestDataSet(bool on);

    static inline std::function<void()> openFirstPage;  // In place of the page that suits the player.

    static Task<> CheckStoreUpdate();  // Suggests a newer version, on the main page.
    static void HeartLog();            // Tells analytics what the player has left.

private:
    void Started() override { StartRoutine(CoStart()); }
    void OnPause(bool isPaused) override;
    void OnQuit() override;
    Task<> CoStart();
    static void OpenFirstPage();
    static void UnlockLastLevel();
    void GiveFirstSessionItems();
    static Task<> CoLogFirstItems();
    static Task<> CoWarnOfLostSaves();
};

}  // namespace quillow
