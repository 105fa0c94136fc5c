#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Drawing/Sprite.h"

namespace Korrund {

struct MetaCard;

// A rule that the collection is sorted by. The page's scene lists them:
//
//     <RarityComparer id="comparers[1]" rule="rarity" buttonSprite="sign/sort" splitCategory="true"/>
class DeckComparer : public Corvane::Component {
public:
    std::string rule;  // its name is the text "comparer_" + rule of the table "enum"
    Corvane::SpritePtr buttonSprite;
    std::vector<Corvane::SpritePtr> categorySprites;  // by rarity or type, for those two rules
    bool splitCategory = false;                       // each value of its key has a heading
    bool sortingPositive = true;                      // ascending

    std::string GetName() const;

    // Below 0 when `a` comes first; only a card is equal to itself. Owned cards come before the others, and the locked
    // ones last: within each category if there are any. Between two categories the result is 2 or -2.
    int Comparer(const MetaCard& a, const MetaCard& b) const;
    int BaseComparer(const MetaCard& a, const MetaCard& b) const;  // by id, in the rule's direction

    virtual std::string GetCategoryName(const MetaCard&) const { return {}; }
    virtual Corvane::SpritePtr GetCategorySprite(const MetaCard&) const { return nullptr; }
    virtual int SubComparer(const MetaCard& a, const MetaCard& b) const = 0;  // -1, 0 or 1 by its key, ascending

protected:
    Corvane::SpritePtr CategorySprite(std::size_t index) const;
};

class ArenaComparer : public DeckComparer {  // by the league that unlocks the card
public:
    std::string GetCategoryName(const MetaCard& card) const override;
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class EnergyComparer : public DeckComparer {
public:
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class IndexComparer : public DeckComparer {
public:
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class LevelComparer : public DeckComparer {
public:
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class RarityComparer : public DeckComparer {
public:
    std::string GetCategoryName(const MetaCard& card) const override;
    Corvane::SpritePtr GetCategorySprite(const MetaCard& card) const override;
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class TypeComparer : public DeckComparer {
public:
    std::string GetCategoryName(const MetaCard& card) const override;
    Corvane::SpritePtr GetCategorySprite(const MetaCard& card) const override;
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

}  // namespace Korrund
