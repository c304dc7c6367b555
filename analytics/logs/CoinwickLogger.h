// Tells of every item that comes or goes: "Coinwick".
#pragma once
#include <functional>
#include <string>

namespace quillow {

enum class CoinwickStatus { USE = 1, EARN, EARN_AD };

// The level as the detailed logs name it.
class CoinwickStage {
public:
    static void SetStageName(const std::string& stageName);  // Kept for the next start.
    static std::string StageName();                          // During a play with its session: "0007&0f8fad5b-..."
    static inline std::string session;
};

class CoinwickLogger {
public:
    static void SetValue(const std::string& itemId, float value);  // What one is worth, in dollars. Otherwise nothing.
    static float GetTotalPrice(const std::string& itemId, int count);
    static inline std::function<int(const std::string& itemId)> getItemCount;  // Set by the wallet.

    static void InventoryLog(CoinwickStatus status, const std::string& where, const std::string& itemId, int count);
    static void ExchangeLog(const std::string& where, const std::string& useItemId, int useCount,
                            const std::string& earnItemId, int earnCount);
};

// Records that belong together.
class CoinwickTransactionLogger {
public:
    CoinwickTransactionLogger();
    void SendInventoryLog(CoinwickStatus status, const std::string& where, const std::string& itemId, int count) const;

private:
    std::string transactionId;
};

}  // namespace quillow
