#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Drawing/Sprite.h"

namespace Korrund {

struct MetaCard;

// A rule for sorting the collection. The page's scene lists the rules:
//
//     <RarityComparer id="comparers[1]" rule="rarity" buttonSprite="sign/sort" splitCategory="true"/>
class DeckComparer : public Component {
public:
    std::string rule;  // the rule's name is the text "comparer_" + rule of the table "enum"
    SpritePtr buttonSprite;
    std::vector<SpritePtr> categorySprites;  // icons of the headings, indexed by rarity or type
    bool splitCategory = false;              // adds a heading for each category
    bool sortingPositive = true;             // sorts in ascending order

    std::string GetName() const;

    // Returns less than 0 when `a` comes first, and 0 only for the same card. Owned cards come first and locked ones
    // last, within each category if there are categories. For cards of different categories the result is 2 or -2.
    int Comparer(const MetaCard& a, const MetaCard& b) const;
    int BaseComparer(const MetaCard& a, const MetaCard& b) const;  // compares the ids, in the rule's direction

    virtual std::string GetCategoryName(const MetaCard&) const { return {}; }
    virtual SpritePtr GetCategorySprite(const MetaCard&) const { return nullptr; }
    virtual int SubComparer(const MetaCard& a, const MetaCard& b) const = 0;  // by the rule's key: -1, 0 or 1

protected:
    SpritePtr CategorySprite(std::size_t index) const;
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
    SpritePtr GetCategorySprite(const MetaCard& card) const override;
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

class TypeComparer : public DeckComparer {
public:
    std::string GetCategoryName(const MetaCard& card) const override;
    SpritePtr GetCategorySprite(const MetaCard& card) const override;
    int SubComparer(const MetaCard& a, const MetaCard& b) const override;
};

}  // namespace Korrund
