#pragma once
#include <vector>

#include "engine/motion/Animator.h"
#include "engine/scene/Routine.h"

namespace quillow {

class Image;
class Label;
struct Item;
struct RewardFlight;

// A chest with room for three rewards on cards: the template "PrizeChest".
class PrizeChest : public Component {
public:
    Task<> Open(std::vector<Item> rewards);  // Ends when the cards have landed.
    Task<> Claim(std::vector<Item> rewards, RewardFlight flight);

    void Describe(Fields& fields) override;

private:
    struct Card {
        Node* card = nullptr;
        Image* picture = nullptr;
        Label* count = nullptr;
        void Describe(Fields& fields);
    };

    Animator* animator = nullptr;
    std::vector<Node*> chest;  // What is not on the cards.
    Image* rays = nullptr;
    Node* cardRoot = nullptr;
    std::vector<Card> cards;
};

}  // namespace quillow
