// A phone with the wallet open, saved in a folder of its own.
#pragma once
#include <filesystem>

#include "meta/CoinwickInstance.h"
#include "meta/Wallet.h"
#include "tests/platform/PhoneFixture.h"

namespace quillow {

struct WalletPhone : Phone {
    WalletPhone()
    {
        std::filesystem::remove_all(folder);
        Restart();
    }
    ~WalletPhone()
    {
        Wallet::Forget();
        std::filesystem::remove_all(folder);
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
    const std::filesystem::path folder = QuickFolder() / ("wallet" + std::to_string(getpid()));
};

}  // namespace quillow
