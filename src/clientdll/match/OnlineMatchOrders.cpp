// Checks and carries out the orders of a match.

#include <algorithm>
#include <cmath>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/match/MatchBot.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {
namespace {

const GCard& CardOf(EntityId id) {
    return *StaticDataManager::GetEntityComponent<GCard>(id);
}

// The card with its level in the contestant's deck; other cards have the lowest level.
DeckCard AsHeldBy(const Contestant& contestant, EntityId card) {
    const auto held = std::ranges::find(contestant.deck, card, &DeckCard::id);
    return held == contestant.deck.end() ? DeckCard{card, 0} : *held;
}

}  // namespace

bool OnlineMatch::Allows(const MatchOrder& order, const Hand& hand) const {
    if (outcome_) return false;
    const bool isFight = game_.state == EMatchState::Combat;
    const std::uint32_t team = TeamOf(order.seat);
    const MatchEntity& hero = *sides_.at(order.seat).hero;
    switch (order.kind) {
        case OrderKind::Card:
            return isFight && hand.CanPlay(order.number, order.id) &&
                   zones_.Landing(CardOf(order.id), team, order.Place());
        case OrderKind::Move:
            return isFight && !hero.IsDead() && std::isfinite(order.x) && std::isfinite(order.y);
        case OrderKind::Attack: {
            const MatchEntity* target = game_.FindEntityOverObjectId(order.id);
            return isFight && !hero.IsDead() && target && !target->IsDead() && target->attr.targetable &&
                   target->player->data.teamId != team && std::ranges::count(hero.data.targets, target->data.type);
        }
        case OrderKind::Team:
            return PartnerOf(order.seat);
        case OrderKind::GiveUp:  // elsewhere it would end the match for a partner, too
            return record_.Type() == EMatchType::Training;
        default:
            return true;
    }
}

void OnlineMatch::Give(MatchOrder order) {
    orders_.push_back(std::move(order));
}

void OnlineMatch::CarryOut(const MatchOrder& order) {
    Side& side = sides_.at(order.seat);
    // Also sent after a refusal, because the player may have been shown his hand without the card.
    if (order.kind == OrderKind::Card && feed_) feed_->HandChanged(*side.player);
    if (!Allows(order, side.hand)) return;
    switch (order.kind) {
        case OrderKind::Card:
            return PlayCard(order);
        case OrderKind::Move:
            side.sentAt = 0;
            return rules_.Move(*side.hero, OnField(order.Place()), true);
        case OrderKind::Attack: {
            MatchEntity& foe = *game_.FindEntityOverObjectId(order.id);
            side.sentAt = 0;
            if (!side.IsAtHome(foe.pos))
                side.returnsTo.reset();
            else if (!side.returnsTo || side.hero->MainTarget() != &foe)  // not the same order once more
                side.returnsTo = side.post;
            rules_.Stop(*side.hero);  // drops an earlier destination
            return rules_.Attack(*side.hero, foe, 0);
        }
        case OrderKind::Chat:
            return Say(order);
        case OrderKind::Team:
            if (feed_) feed_->TeamMessage(*PartnerOf(order.seat)->player, order.text);
            return;
        case OrderKind::GiveUp:
            return End(1 - TeamOf(order.seat), false);
        default:
            return Arrange(order);
    }
}

void OnlineMatch::PlayCard(const MatchOrder& order) {
    Side& side = sides_[order.seat];
    const DeckCard card = *side.hand.Card(order.number);
    const auto& deck = record_.contestants[order.seat].deck;
    if (const auto held = std::ranges::find(deck, card.id, &DeckCard::id); held != deck.end())
        side.played[static_cast<std::size_t>(held - deck.begin())]++;
    side.hand.Play(order.number);
    const Vec2 place = *zones_.Landing(CardOf(card.id), TeamOf(order.seat), order.Place());
    rules_.PlayCard(card.id, place, *side.player, true, static_cast<int>(card.level));
}

// Bots answer only real players: otherwise they would never stop answering each other.
void OnlineMatch::Say(const MatchOrder& order) {
    if (feed_) feed_->Message(*sides_[order.seat].player, order.text);
    if (sides_[order.seat].bot) return;
    for (const Side& side : sides_)
        if (side.bot) side.bot->Hear();
}

bool OnlineMatch::HasPersonAsPartner(std::size_t seat) const {
    return PartnerOf(seat) && !PartnerOf(seat)->bot;
}

void OnlineMatch::ShowAim(std::size_t seat, const MatchOrder* card) {
    if (!feed_) return;
    const WorldGrid::Cell cell = card ? grid_->GetGridPos(card->Place()) : WorldGrid::Cell();
    feed_->Aim(*PartnerOf(seat)->player, card ? card->number : -1, cell);
}

// The orders of developers.
void OnlineMatch::Arrange(const MatchOrder& order) {
    const Contestant& contestant = record_.contestants[order.seat];
    Side& side = sides_[order.seat];
    if (order.kind == OrderKind::Put) {
        const int level = static_cast<int>(AsHeldBy(contestant, order.id).level);
        rules_.PlayCard(order.id, order.Place(), *side.player, true, level);
    } else if (order.kind == OrderKind::Rest) {
        for (std::size_t seat = 0; seat < sides_.size(); seat++)
            if (!record_.contestants[seat].IsPerson()) sides_[seat].bot.reset();
    } else if (order.kind == OrderKind::Energy) {
        side.hand.AddEnergy(static_cast<float>(order.number) - side.hand.Energy());
    } else if (order.kind == OrderKind::Hand) {
        for (int slot = 0; const EntityId card : order.cards) side.hand.Replace(slot++, AsHeldBy(contestant, card));
        if (feed_) feed_->HandChanged(*side.player);
    } else if (order.kind == OrderKind::Health) {
        const std::uint32_t team = TeamOf(order.seat);
        if (MatchEntity* hero = StandingHero(team); hero && order.text == "hero") SetHealth(*hero, order.number);
        for (MatchEntity* tower : towers_[team])
            if (order.text == (tower->pos.x > 0 ? "left" : "right")) SetHealth(*tower, order.number);
        if (order.text == "others")
            for (MatchEntity* entity : std::vector(side.player->entities))
                if (entity != side.player->Titan() && !std::ranges::count(towers_[team], entity))
                    SetHealth(*entity, order.number);
    } else if (order.kind == OrderKind::Auto) {
        side.bot = std::make_unique<MatchBot>(*this, order.seat, order.x, order.y, order.number == 1);
    }
}

}  // namespace Korrund
