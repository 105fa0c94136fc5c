#include "clientdll/match/MatchBot.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {
namespace {

constexpr float GroupRadius = 4.5f;  // units within this distance count as one group
constexpr double AimTime = 0.8;      // seconds for which a person sees his partner's next card before it is played
constexpr double Opening = 25;       // length of the opening in seconds
constexpr float LampX = 5.5f;        // x of the left lane's middle; that of the right lane has the other sign
constexpr float SecondCard = 4;      // energy left after a card with which another one follows
constexpr float BoldFlees = 0.35f;   // a bold bot's hero retreats below this share of his health

// A simulated player has the same habits in every match. A bot that plays for a person gets new ones each time.
Chance MannerOf(const MatchRecord& record, std::size_t seat) {
    const Contestant& contestant = record.contestants[seat];
    return Chance{contestant.data.owner}.For(contestant.IsPerson() ? record.seed : 0);
}

bool LooksLikePerson(const Contestant& contestant) {
    return contestant.IsPerson() || contestant.isLikePerson;
}

}  // namespace

MatchBot::Manner::Manner(const BotNumbers& numbers, Chance chance) {
    const auto draw = [&](const Range& range) {
        return std::lerp(range.least, range.most, static_cast<float>(chance.Share()));
    };
    patience = draw(numbers.patience);
    loyalty = draw(numbers.loyalty);
    heroHelps = draw(numbers.heroHelps);
    heroFlees = draw(numbers.heroFlees);
    isEscort = chance.Happens(numbers.escorts);
    constexpr std::string_view greetings[] = {"#smile", "match_chat_hello", "match_chat_goodluck", "#cheer", "", "",
                                              ""};
    greeting = chance.OneOf(greetings);
}

MatchBot::MatchBot(OnlineMatch& match, std::size_t seat, float thinkTime, float mistakes, bool isBold)
    : match_(match),
      seat_(seat),
      team_(TeamOf(seat)),
      own_(team_ ? -1.0f : 1.0f),
      thinkTime_(thinkTime),
      mistakes_(mistakes),
      isBold_(isBold),
      numbers_(ServerNumbers<BotNumbers>()),
      heroLooks_(LooksLikePerson(match.Record().contestants[seat]) ? thinkTime / 2 : numbers_.heroLooks),
      manner_(numbers_, MannerOf(match.Record(), seat)),
      openingPatience_(static_cast<float>(match.Random()() % 5) - 2),
      buildsFirst_(match.Random()() % 3 == 0),
      wait_(1 + thinkTime * (0.5 + static_cast<double>(match.Random()() % 500) / 1000)),  // it reads its cards first
      post_(0, 11),
      standing_(match.Stars()),
      othersStanding_(match.Stars()) {}

const CardSense& MatchBot::SenseOf(EntityId id) {
    const auto found = cards_.find(id);
    if (found != cards_.end()) return found->second;
    return cards_.emplace(id, *StaticDataManager::GetEntityComponent<GCard>(id)).first->second;
}

float MatchBot::Worth(const MatchEntity& entity) {
    const auto [found, isNew] = worths_.try_emplace(entity.data.staticId, 0.0f);
    if (isNew)
        if (const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity.data.staticId))
            found->second = WorthOf(*object);
    return found->second * (0.4f + 0.6f * entity.attr.Life());
}

void MatchBot::Think(double deltaTime) {
    wait_ -= deltaTime;
    heroWait_ -= deltaTime;
    if (wait_ > 0 && heroWait_ > 0) return;
    heroWait_ = After(heroLooks_);
    LookAround();
    if (wait_ <= 0) {
        wait_ = After(thinkTime_);
        aimed_ ? PlayAimedCard() : ChooseCard();
        Remark();
    }
    LeadHero();
    NoticeHarm();
}

// Not always the same time, or two bots would move in step.
double MatchBot::After(double seconds) const {
    return seconds * (0.75 + static_cast<double>(match_.Random()() % 500) / 1000);
}

// When its hero or a tower is attacked, the next card comes soon. People notice that only when they look again. Whoever
// attacks while it still reads its cards is answered before he does harm.
void MatchBot::NoticeHarm() {
    if (LooksLikePerson(match_.Record().contestants[seat_])) return;
    const MatchEntity& hero = *match_.Sides()[seat_].hero;
    float towers = 0;
    for (const MatchEntity* tower : match_.Towers(team_)) towers += tower->attr.Life();
    const float heroLost = std::exchange(heroLife_, hero.attr.Life()) - hero.attr.Life();
    const float towersLost = std::exchange(towersLife_, towers) - towers;
    if (!hasBegun_ && danger_ > 1) wait_ = std::min<double>(wait_, heroLooks_);
    if (heroLost > 0.03f && Depth(hero.pos) > 0) wait_ = std::min<double>(wait_, heroLooks_);
    if (towersLost > 0.05f) wait_ = std::min<double>(wait_, 2 * heroLooks_);
}

void MatchBot::LookAround() {
    friends_.clear();
    foes_.clear();
    for (MatchEntity* entity : match_.Game().Entities()) {
        if (entity->IsDead() || entity->data.type == TargetType::Support) continue;
        const bool isFriend = entity->player->data.teamId == team_;
        if (!isFriend && !entity->attr.targetable) continue;
        const bool isBuilding = entity->data.type == TargetType::Building || entity->data.type == TargetType::Static;
        (isFriend ? friends_ : foes_).push_back({entity, Worth(*entity), isBuilding});
    }

    // Of several groups of foes in its half it answers the one that is least opposed, and of equal ones the deepest.
    intruder_ = nullptr;
    danger_ = 0;
    intruders_ = 0;
    float most = -std::numeric_limits<float>::max();
    for (const Figure& foe : foes_) {
        const float depth = Depth(foe.entity->pos);
        if (foe.isBuilding || depth <= numbers_.answersFrom) continue;
        float danger = 0;
        int count = 0;
        for (const Figure& other : foes_)
            if (!other.isBuilding && (other.entity->pos - foe.entity->pos).Length() < GroupRadius) {
                danger += other.worth;
                count++;
            }
        for (const Figure& mine : friends_)
            if ((mine.entity->pos - foe.entity->pos).Length() < GroupRadius + 1)
                danger -= mine.isBuilding ? mine.worth / 3 : mine.worth;
        if (danger + depth / 10 <= most) continue;
        most = danger + depth / 10;
        intruder_ = &foe;
        danger_ = danger;
        intruders_ = count;
    }

    push_ = 0;
    front_ = At(0, 0);
    for (const Figure& mine : friends_) {
        if (mine.isBuilding || mine.entity->data.type == TargetType::Titan || Depth(mine.entity->pos) > 2) continue;
        push_ += mine.worth;
        if (Depth(mine.entity->pos) < Depth(front_)) front_ = mine.entity->pos;
    }
}

// --- cards

void MatchBot::ChooseCard() {
    const bool errs = mistakes_ > 0 && static_cast<float>(match_.Random()() % 1000) < mistakes_ * 1000;
    const std::optional<MatchOrder> order = errs ? AnyCard() : BestCard();
    if (!order) return;
    // People, too, play a second card at once when they have the energy.
    if (match_.Sides()[seat_].hand.Energy() - SenseOf(order->id).cost >= SecondCard) wait_ = std::min(wait_, 1.0);
    if (!match_.HasPersonAsPartner(seat_)) return Order(*order);
    aimed_ = order;
    wait_ = AimTime;
    match_.ShowAim(seat_, &*order);
}

std::optional<MatchOrder> MatchBot::AnyCard() {
    const Hand& hand = match_.Sides()[seat_].hand;
    const int slot = static_cast<int>(match_.Random()() % Hand::Slots);
    const DeckCard* held = hand.Card(slot);
    if (!held || !hand.CanPlay(slot, held->id)) return {};
    const WorldGrid& grid = match_.Grid();
    std::vector<std::uint8_t> cells(static_cast<std::size_t>(grid.NumRows() * grid.NumCols()));
    match_.Zones().AllowedCells(*StaticDataManager::GetEntityComponent<GCard>(held->id), team_, cells);
    std::vector<int> allowed;
    for (int i = 0; i < std::ssize(cells); i++)
        if (cells[static_cast<std::size_t>(i)]) allowed.push_back(i);
    if (allowed.empty()) return {};
    const int cell = allowed[match_.Random()() % allowed.size()];
    const Vec2 place = grid.GetPosition({cell / grid.NumCols(), cell % grid.NumCols()});
    return MatchOrder{.kind = OrderKind::Card, .id = held->id, .number = slot, .x = place.x, .y = place.y};
}

std::optional<MatchOrder> MatchBot::BestCard() {
    const Hand& hand = match_.Sides()[seat_].hand;
    dearest_ = 0;
    for (int slot = 0; slot < Hand::Slots; slot++)
        if (const DeckCard* held = hand.Card(slot)) dearest_ = std::max(dearest_, SenseOf(held->id).cost);
    int best = -1;
    Play play;
    for (int slot = 0; slot < Hand::Slots; slot++) {
        const DeckCard* held = hand.Card(slot);
        if (!held) continue;
        const CardSense& card = SenseOf(held->id);
        if (card.cost > hand.Energy()) continue;
        const Play found = Judge(card);
        if (found.score <= play.score) continue;
        play = found;
        best = slot;
    }
    if (best < 0 || play.score <= 0.6f) return {};
    const EntityId card = hand.Card(best)->id;
    if (play.isAttack) lane_ = play.place.x > 0 ? 1.0f : -1.0f;
    const std::optional<Vec2> place =
        match_.Zones().Nearest(*StaticDataManager::GetEntityComponent<GCard>(card), team_, play.place);
    if (!place) return {};
    return MatchOrder{.kind = OrderKind::Card, .id = card, .number = best, .x = place->x, .y = place->y};
}

void MatchBot::PlayAimedCard() {
    Order(*std::exchange(aimed_, std::nullopt));
    match_.ShowAim(seat_, nullptr);
}

void MatchBot::Order(MatchOrder order) {
    order.seat = static_cast<std::uint32_t>(seat_);
    match_.Give(std::move(order));
}

// How good it would be to play it now: 1 is a fair trade.
MatchBot::Play MatchBot::Judge(const CardSense& card) const {
    const float energy = match_.Sides()[seat_].hand.Energy();
    // Energy beyond the limit is lost, so playing a card is worth more.
    const float plenty = std::max(0.0f, energy - 8) / 4;
    switch (card.use) {
        case CardSense::Use::Strike:
        case CardSense::Use::Hex: {
            Play play = BestSpot(card, foes_);
            play.score = numbers_.spellCaution * (play.score / card.cost + plenty / 4);
            return play;
        }
        case CardSense::Use::Help: {
            Play play = BestSpot(card, friends_);
            play.score = numbers_.spellCaution * (play.score / card.cost + plenty / 4);
            return play;
        }
        case CardSense::Use::Energy:
            if (danger_ > 1 || match_.TimeLeft() < 30) return {};
            return {0.7f + plenty, At(match_.Random()() % 2 ? 2.5f : -2.5f, 11)};
        case CardSense::Use::Building:
        case CardSense::Use::Fighters:
            break;
    }
    const Play defence = Defend(card);
    const Play attack = Attack(card);
    return defence.score > attack.score ? defence : attack;
}

// The place at which the card affects most. The score is its effect there, in energy.
MatchBot::Play MatchBot::BestSpot(const CardSense& card, const std::vector<Figure>& among) const {
    Play best;
    for (const Figure& middle : among) {
        float gain = 0;
        for (const Figure& other : among) {
            const MatchEntity& entity = *other.entity;
            if ((entity.pos - middle.entity->pos).Length() > card.radius + entity.data.viewVolume) continue;
            const float life = static_cast<float>(std::max(entity.attr.health, 1));
            const float missing = 1 - life / static_cast<float>(std::max(entity.attr.maxhealth, 1));
            // Units that wait at home aren't worth a spell that holds or helps them.
            const bool isBusy = !other.isBuilding && (entity.MainTarget() || Depth(entity.pos) > -2) &&
                                (entity.data.type != TargetType::Titan || entity.MainTarget());
            if (card.use == CardSense::Use::Strike)
                gain += other.worth * std::min(1.0f, card.damage / life);
            else if (card.heals && !other.isBuilding)
                gain += other.worth * missing;
            // What only speeds friends up is for those who are on their way.
            const bool isOnItsWay = !other.isBuilding && entity.data.type != TargetType::Titan && !entity.MainTarget();
            const bool onlySpeeds = card.use == CardSense::Use::Help && !card.heals;
            if (onlySpeeds ? isOnItsWay : isBusy) gain += other.worth * card.hold;
        }
        if (gain <= best.score) continue;
        // Aims ahead of units that walk.
        const bool walks = !middle.isBuilding && !middle.entity->MainTarget();
        const float seconds = card.use == CardSense::Use::Strike ? 0.8f : 1.5f;
        best = {gain, middle.entity->pos + middle.entity->dir * (walks ? middle.entity->attr.speed * seconds : 0)};
    }
    return best;
}

MatchBot::Play MatchBot::Defend(const CardSense& card) const {
    if (!intruder_ || danger_ < 0.5f) return {};
    const MatchEntity& foe = *intruder_->entity;
    float fit = 1;
    if (foe.data.type == TargetType::Aircraft && !card.hitsAir) fit = 0.1f;
    if (intruders_ >= 3) fit *= card.hitsMany ? 1.5f : 0.9f;
    if (intruders_ == 1 && card.count > 2) fit *= 1.3f;
    const float used = std::min(1.0f, danger_ / card.cost);  // an expensive card is wasted on a weak intruder
    const float urgent = Depth(foe.pos) > 3 ? 0.4f : 0;
    // Between the intruder and the bot's hero; shooters stand further back.
    const float depth = std::max(Depth(foe.pos) + (card.range > 3 ? 3.5f : 1.5f), 2.0f);
    return {fit * (0.4f + 0.7f * used + urgent) * card.worth / card.cost,
            At(foe.pos.x * 0.85f, std::min(depth, 13.0f))};
}

MatchBot::Play MatchBot::Attack(const CardSense& card) const {
    // It saves for its dearest card, then plays that first. It opens with any card.
    const float energy = match_.Sides()[seat_].hand.Energy();
    const bool isOpening = match_.Game().combatMode == EMatchCombatState::Normal &&
                           match_.TimeLeft() > OnlineMatch::Normal + OnlineMatch::Boost - Opening;
    const float usual =
        match_.Game().combatMode == EMatchCombatState::Normal ? numbers_.usualEnergy : numbers_.usualEnergy - 1.5f;
    const float wanted =
        std::min(std::max(dearest_, usual) + (isOpening ? openingPatience_ : manner_.patience), Hand::MaxEnergy - 0.5f);
    const float liking = isOpening               ? static_cast<float>(match_.Random()() % 400) / 1000 - 0.2f
                         : card.cost >= dearest_ ? 0.06f
                                                 : -0.06f;
    const float ready = 0.6f + (energy - wanted) * 0.12f + liking;
    if (card.use == CardSense::Use::Building) {
        // The building stands where both towers protect it.
        if (danger_ > 0.5f || (isOpening && !buildsFirst_)) return {};
        return {ready, At(match_.Random()() % 2 ? 3.0f : -3.0f, 5.5f)};
    }
    const float x = ChooseLane();
    const float depth = card.range > 3 ? 4.0f : 1.5f;
    return {ready - std::max(danger_, 0.0f) / 10, At(x, depth), true};
}

// Returns the x of the lane to attack. Prefers the weaker tower and few foes; chance decides between similar lanes.
float MatchBot::ChooseLane() const {
    float best = -std::numeric_limits<float>::max();
    float x = match_.Sides()[1 - team_].hero->pos.x > 0 ? LampX : -LampX;  // when both towers have fallen
    for (const MatchEntity* lamp : match_.Towers(1 - team_)) {
        if (lamp->IsDead()) continue;
        const bool isLeft = lamp->pos.x > 0;
        float score = static_cast<float>(match_.Random()() % 1000) / 1000 - lamp->attr.Life();
        if (lane_ * lamp->pos.x > 0) score += manner_.loyalty;
        for (const Figure& foe : foes_)
            if (!foe.isBuilding && foe.entity->data.type != TargetType::Titan && (foe.entity->pos.x > 0) == isLeft)
                score -= numbers_.crowding * foe.worth;
        if (score <= best) continue;
        best = score;
        x = lamp->pos.x;
    }
    return x;
}

// --- the hero

// The hero helps to defend and otherwise stays at home, because his death loses the match. Some heroes follow strong
// attacks, and so does the hero of a side that has lost more towers. When no tower is left in overtime, the healthier
// hero attacks the other one, because waiting ends in a draw.
void MatchBot::LeadHero() {
    const MatchEntity& hero = *match_.Sides()[seat_].hero;
    if (hero.IsDead()) return;
    const float life = hero.attr.Life();
    const bool isLast = AreOnlyHeroesLeft();
    const float flees = isLast ? 0.1f : isBold_ ? BoldFlees : manner_.heroFlees;
    if (life < flees) return Send(Refuge());
    const MatchEntity* other = OtherHero();
    const bool isDuel = isLast && match_.Game().combatMode == EMatchCombatState::Overtime;
    if (other && ((isDuel && life >= other->attr.Life()) || (isBold_ && push_ > 1))) return SendAt(*other);
    if (intruder_ && Depth(intruder_->entity->pos) > manner_.heroHelps) {
        const MatchEntity* nearest = nullptr;
        for (const Figure& foe : foes_) {
            const MatchEntity& entity = *foe.entity;
            if (foe.isBuilding || Depth(entity.pos) < 0 || !std::ranges::count(hero.data.targets, entity.data.type))
                continue;
            if (!nearest || (entity.pos - hero.pos).Length() < (nearest->pos - hero.pos).Length()) nearest = &entity;
        }
        if (nearest) {
            heroGoal_.reset();
            post_ = {static_cast<float>(match_.Random()() % 7) - 3, 10 + static_cast<float>(match_.Random()() % 3)};
            if (hero.MainTarget() != nearest &&
                !(hero.MainTarget() && hero.titanAttr && hero.titanAttr->state != MatchTitanAttributes::Attacks))
                Order({.kind = OrderKind::Attack, .id = nearest->data.objectId});
            return;
        }
    }
    const bool isBehind = match_.Standing(team_) < match_.Standing(1 - team_);
    if (other && (manner_.isEscort || isBehind) && push_ > numbers_.escortedWorth && life > 0.5f) return SendAt(*other);
    if (isLast && push_ > 2 && Depth(front_) < -3) return Send(At(front_.x, Depth(front_) + 1.5f));
    Send(At(match_.Sides()[seat_].home.x + post_.x, post_.y));
}

// The place in its own half that is safest for its hero: far from foes, and near a tower that stands. Hunted, he runs
// from one to the next, as people do.
Vec2 MatchBot::Refuge() const {
    const MatchEntity& hero = *match_.Sides()[seat_].hero;
    float best = -std::numeric_limits<float>::max();
    Vec2 refuge;
    for (const float depth : {14.0f, 5.0f})
        for (const float x : {-7.0f, 0.0f, 7.0f}) {
            const Vec2 place = At(x, depth);
            float score = -(place - hero.pos).Length() / 20;
            for (const MatchEntity* lamp : match_.Towers(team_))
                if (!lamp->IsDead()) score += 2 / (1 + (lamp->pos - place).Length());
            for (const Figure& foe : foes_)
                if (!foe.isBuilding) score -= foe.worth / (1 + (foe.entity->pos - place).Length());
            if (score <= best) continue;
            best = score;
            refuge = place;
        }
    return refuge;
}

// True when all towers have fallen: from then on, waiting wins nothing.
bool MatchBot::AreOnlyHeroesLeft() const {
    return !match_.HasTowers(0) && !match_.HasTowers(1);
}

const MatchEntity* MatchBot::OtherHero() const {
    const auto other =
        std::ranges::find(foes_, TargetType::Titan, [](const Figure& foe) { return foe.entity->data.type; });
    return other == foes_.end() ? nullptr : other->entity;
}

void MatchBot::SendAt(const MatchEntity& foe) {
    heroGoal_.reset();
    if (match_.Sides()[seat_].hero->MainTarget() != &foe) Order({.kind = OrderKind::Attack, .id = foe.data.objectId});
}

void MatchBot::Send(Vec2 place) {
    const MatchEntity& hero = *match_.Sides()[seat_].hero;
    if (heroGoal_ && (*heroGoal_ - place).Length() < 2) return;
    heroGoal_ = place;
    if ((hero.pos - place).Length() > 2) Order({.kind = OrderKind::Move, .x = place.x, .y = place.y});
}

// --- manners

void MatchBot::Hear() {
    wasSpokenTo_ = true;
}

void MatchBot::Remark() {
    const int mine = match_.Standing(team_);
    const int others = match_.Standing(1 - team_);
    std::string_view word = std::exchange(hasBegun_, true) ? std::string_view() : manner_.greeting;
    if (mine < standing_) word = "#shock";
    if (others < othersStanding_) word = "#cheer";
    if (wasSpokenTo_) word = mine < others ? "#taunt" : "#smile";
    wasSpokenTo_ = false;
    standing_ = mine;
    othersStanding_ = others;
    if (!word.empty() && match_.Random()() % 3) Order({.kind = OrderKind::Chat, .text = std::string(word)});
}

}  // namespace Korrund
