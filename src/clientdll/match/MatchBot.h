#pragma once

#include <cstddef>
#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"
#include "clientdll/Chance.h"
#include "clientdll/match/CardSense.h"
#include "clientdll/match/MatchNumbers.h"
#include "clientdll/match/MatchOrder.h"

namespace Korrund {

class MatchEntity;
class OnlineMatch;

// Plays one seat of a match: defends against intruders, casts spells on groups of foes, and attacks in changing lanes
// when its energy is nearly full. It sees and may do only what a person sees and may do. Each simulated player has
// habits of his own; the first half minute differs from match to match.
class MatchBot {
public:
    // It decides every `thinkTime` seconds. `mistakes` is the share of its plays that use a random card at a random
    // place. A bold one sends its hero at the other hero whenever an attack of its own is on its way.
    MatchBot(OnlineMatch& match, std::size_t seat, float thinkTime, float mistakes, bool isBold);

    void Think(double deltaTime);
    void Hear();  // a person has said something

private:
    struct Figure {
        MatchEntity* entity;
        float worth;
        bool isBuilding;
    };
    struct Play {
        float score = 0;
        Vec2 place;
        bool isAttack = false;
    };
    struct Manner {
        Manner(const BotNumbers& numbers, Chance chance);

        float patience, loyalty, heroHelps, heroFlees;  // see BotNumbers
        bool isEscort;                                  // its hero follows strong attacks
        std::string_view greeting;                      // empty: it says nothing
    };

    double After(double seconds) const;
    void LookAround();
    void NoticeHarm();
    void ChooseCard();
    std::optional<MatchOrder> BestCard();
    std::optional<MatchOrder> AnyCard();
    void PlayAimedCard();
    Play Judge(const CardSense& card) const;
    Play BestSpot(const CardSense& card, const std::vector<Figure>& among) const;
    Play Defend(const CardSense& card) const;
    Play Attack(const CardSense& card) const;
    float ChooseLane() const;
    void LeadHero();
    Vec2 Refuge() const;
    bool AreOnlyHeroesLeft() const;
    const MatchEntity* OtherHero() const;  // null while he can't be attacked
    void Send(Vec2 place);
    void SendAt(const MatchEntity& foe);
    void Remark();
    void Order(MatchOrder order);

    float Depth(Vec2 place) const { return place.y * own_; }  // greater than 0 in the bot's own half
    Vec2 At(float x, float depth) const { return {x, depth * own_}; }
    const CardSense& SenseOf(EntityId card);
    float Worth(const MatchEntity& entity);

    OnlineMatch& match_;
    const std::size_t seat_;
    const std::uint32_t team_;
    const float own_;  // sign of y in the bot's own half
    const float thinkTime_, mistakes_;
    const bool isBold_;
    const BotNumbers& numbers_;
    const float heroLooks_;  // seconds; people look at their hero twice for each card
    const Manner manner_;
    const float openingPatience_;  // replaces Manner::patience in the first half minute
    const bool buildsFirst_;
    double wait_;  // for its next card
    double heroWait_ = 0;
    float heroLife_ = 1, towersLife_ = 0;  // when it last looked
    std::optional<MatchOrder> aimed_;      // the next card, which its partner sees before it is played

    // What it sees.
    std::vector<Figure> friends_, foes_;
    const Figure* intruder_ = nullptr;  // the foe who has come furthest
    int intruders_ = 0;                 // number of foes around him, counting him
    float danger_ = 0;                  // their worth, less that of the friends near them
    float push_ = 0;                    // worth of the bot's own attack
    Vec2 front_;                        // position of its foremost unit
    float dearest_ = 0;                 // cost of the dearest card in its hand

    float lane_ = 0;  // sign of x of the last attack's lane
    std::optional<Vec2> heroGoal_;
    Vec2 post_;  // where the hero waits
    std::unordered_map<EntityId, CardSense> cards_;
    std::unordered_map<EntityId, float> worths_;
    int standing_ = 0, othersStanding_ = 0;  // stars when it last spoke
    bool wasSpokenTo_ = false;
    bool hasBegun_ = false;  // has made its first decision
};

}  // namespace Korrund
