// A phone with the wallet open, saved in a folder of its own.
#pragma once
#include <filesystem>

#include "engine/data/Preferences.h"
#include "meta/CoinwickInstance.h"
#include "meta/Wallet.h"
#include "scripting/TemporaryFolder.h"
#include "tests/platform/PhoneFixture.h"

namespace quillow {

struct WalletPhone : Phone {
    WalletPhone() { Restart(); }
    ~WalletPhone()
    {
        Wallet::Forget();
        Preferences::Close();
    }

    // What was not saved is lost.
    void Restart() const
    {
        Module::RemoveAll();
        Module::AddModuleContext<CoinwickInstance>();
        Wallet::Forget();
        Preferences::Open(folder);
        Finish(Module::InitAsync({}));
    }

    static std::filesystem::path QuickFolder()
    {
        const std::filesystem::path memory = "/dev/shm";
        return std::filesystem::exists(memory) ? memory : std::filesystem::temp_directory_path();
    }
    const TemporaryFolder folder{QuickFolder()};
};

}  // namespace quillow
