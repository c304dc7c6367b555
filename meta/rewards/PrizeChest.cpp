/*
 * Shows rewards on the cards of a chest and sends them off to the counters. `Open` fills the cards
 * and plays the opening; `Claim` comes after it, since it flies those same cards. Rewards beyond
 * the number of cards are neither shown nor flown.
 */
#include "meta/rewards/PrizeChest.h"

#include "board_view/BlockSpriteName.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/CommonFunc.h"
#include "foundation/Item.h"
#include "meta/rewards/RewardFlight.h"

namespace quillow {
namespace {

const Registered<PrizeChest> registered("PrizeChest");

constexpr double openSeconds = 1.2;
constexpr double shrinkSeconds = 0.3, betweenCards = 0.4, restAfterLast = 0.7, raysFadeSeconds = 0.4;
constexpr int aboveCounters = 860;

}  // namespace

void PrizeChest::Card::Describe(Fields& fields)
{
    fields("card", card);
    fields("picture", picture);
    fields("count", count);
}

void PrizeChest::Describe(Fields& fields)
{
    fields("animator", animator);
    fields("chest", chest);
    fields("rays", rays);
    fields("cardRoot", cardRoot);
    fields("cards", cards);
}

// Takes the rewards by value, as `Claim` does: the task keeps its own copy while it waits.
Task<> PrizeChest::Open(std::vector<Item> rewards)
{
    for (size_t i = 0; i < std::min(rewards.size(), cards.size()); ++i) {
        cards[i].picture->SetSprite(BlockSpriteName::GetItemName(rewards[i].itemName));
        cards[i].count->text = CommonFunc::GetItemText(rewards[i]);
    }
    // With three cards, two rewards play "2open" and three play "3open".
    animator->Play(rewards.size() < cards.size() ? "2open" : "3open");
    co_await Seconds(openSeconds);
}

Task<> PrizeChest::Claim(std::vector<Item> rewards, RewardFlight flight)
{
    // Switched off so that it doesn't work against the tweens below.
    animator->SetEnabled(false);
    cardRoot->sortingOrder = aboveCounters;
    for (Node* part : chest) ScaleTo(*part, 0, shrinkSeconds).SetEase(Ease::InBack);
    for (size_t i = 0; i < std::min(rewards.size(), cards.size()); ++i) {
        flight.Fly(*cards[i].card, rewards[i]);
        co_await Seconds(betweenCards);
    }
    // Starts after 0.3 seconds and lasts 0.4, so the rays are gone just as the rest of 0.7 ends.
    FadeTo(*rays, 0, raysFadeSeconds).SetDelay(restAfterLast - raysFadeSeconds);
    co_await Seconds(restAfterLast);
}

}  // namespace quillow
