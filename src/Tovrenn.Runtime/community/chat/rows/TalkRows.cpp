// The rows for members' messages, for shared decks and emotes, and for the clan's notices.

#include <sstream>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/community/chat/Reactions.h"
#include "Tovrenn.Runtime/community/chat/SharedText.h"
#include "Tovrenn.Runtime/community/chat/rows/ClanBaseMessageWidget.h"
#include "Tovrenn.Runtime/ui/Avatar.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/cards/CardRenderer.h"
#include "Tovrenn.Runtime/ui/clans/ClanMessageText.h"
#include "Tovrenn.Runtime/ui/emotes/Emote.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "base/Format.h"

namespace Korrund {

// One emote, with all members who reacted with it.
class ClanReactionWidget : public Component {
public:
    Ref<Image> icon;
    Ref<Label> counter;
    Ref<Button> button;
    Ref<SceneObject> ownMark;
    PARTS(icon, counter, button, ownMark)

    void Show(const ReactionCount& reaction) {
        constexpr float grey = 0.8046875f;
        ShowReactionPicture(*icon, reaction.id);
        counter->SetText(std::to_string(reaction.count));
        counter->SetColor(reaction.isPlayer ? Color{0, 1, 1, 1} : Color{grey, grey, grey, 1});
        ownMark->SetActive(reaction.isPlayer);
    }
};
ELEMENT(ClanReactionWidget);

// The row for a member's text. Fill() sets the visibility of the changing parts both ways, because
// a reused row may last have shown a deleted or an edited message.
class ClanMessageWidget : public ClanBaseMessageWidget {
public:
    Ref<Label> message, time, edited;
    Maybe<Label> author, role;  // missing in the template for the player's own messages
    Maybe<Avatar> avatar;
    Maybe<Button> btnReaction, btnInteract;
    Ref<SceneObject> reactionsTx;
    Rows<ClanReactionWidget> reactions;
    PARTS(message, time, edited, author, role, avatar, btnReaction, btnInteract, reactionsTx, reactions)

private:
    bool Fill(const ClanMessage& said) override {
        // An empty text alone doesn't mean deleted; an editor must be set too. Text that remains
        // with an editor counts as edited.
        const bool isEdited = !said.editor.empty(), isDeleted = isEdited && said.text.empty();
        message->SetPlainText(FormatMessage(said));
        message->Object().SetActive(!isDeleted);
        time->SetText(UIConfiguration::GetFormatedTime(said.Time()));
        ShowAuthor(*said.author, isDeleted);
        edited->Object().SetActive(isEdited);
        if (isEdited) edited->SetPlainText(EditNote(said));

        // One chip for each emote, not for each reaction: two members with "cheer" and one with
        // "smile" give two chips, with the counts 2 and 1.
        reactions.Show(CountReactions(said.reactions), [&](ClanReactionWidget& chip, const ReactionCount& reaction) {
            chip.Show(reaction);
            // Wired through the row, so that the next SetMessageData also ends the chips'
            // connections.
            Wire(*chip.button, &ChatEvents::onClickReaction, said.id, reaction.id);
        });
        reactionsTx->SetActive(!isDeleted && !said.reactions.empty());
        // Stays available for a deleted message, unlike the button for reactions.
        if (btnInteract) WireWithPoint(*btnInteract, &ChatEvents::onInteractMessage, said.id);
        if (btnReaction) {
            btnReaction->Object().SetActive(!isDeleted);
            WireWithPoint(*btnReaction, &ChatEvents::onAddReaction, said.id);
        }
        return true;
    }

    void ShowAuthor(const ClanMemberData& member, bool isDeleted) {
        const std::string roleId = member.RoleLocId();
        if (author) author->SetPlainText(member.Name());
        // A member without a role clears the label, which may still hold the role of the row's
        // previous author.
        if (role) role->SetText(roleId.empty() ? "" : Localisation::GetLocaleText("enum", roleId));
        if (!avatar) return;
        avatar->SetID(member.Avatar());
        avatar->Object().SetActive(!isDeleted);
    }

    // Picks one of four texts. An author who changed his own message gets "clan_message_edited";
    // if somebody else did it, the id becomes "clan_message_editedby" and the editor's name is
    // inserted.
    static std::string EditNote(const ClanMessage& said) {
        const std::string id = said.text.empty() ? "clan_message_deleted" : "clan_message_edited";
        if (said.editor == said.member) return Localisation::GetLocaleText("gui", id);
        return Format(Localisation::GetLocaleText("gui", id + "by"), said.editorName);
    }
};
ELEMENT(ClanMessageWidget);

// The row for a clan notice. It needs a message with a systemMessage, whose type selects the
// background colour.
class ClanNotificationWidget : public ClanBaseMessageWidget {
public:
    Ref<Label> message, time;
    Ref<Graphic> background;
    Maybe<Button> btnInteract;
    PARTS(message, time, background, btnInteract)

    std::vector<Color> systemMessageColor;  // indexed by EClanNotice

private:
    bool Fill(const ClanMessage& notice) override {
        const auto kind = static_cast<std::size_t>(notice.systemMessage->Type());
        message->SetPlainText(FormatMessage(notice));
        time->SetText(UIConfiguration::GetFormatedTime(notice.Time()));
        // A kind for which the template lists no colour gets grey, so a new notice can still be
        // shown before its colour is added.
        background->SetColor(kind < systemMessageColor.size() ? systemMessageColor[kind] : Color{0.5f, 0.5f, 0.5f, 1});
        if (btnInteract) WireWithPoint(*btnInteract, &ChatEvents::onInteractMessage, notice.id);
        return true;
    }
};
// The template gives the colours as one text, separated by white space. Their order must match
// EClanNotice, because each is appended at the next index. A word that isn't a colour stops the
// loading with an error.
ELEMENT(ClanNotificationWidget).Value("systemMessageColor", [](ClanNotificationWidget& row, const std::string& list) {
    std::istringstream words(list);
    for (std::string word; words >> word;)
        if (!Corvane::FromText(word, row.systemMessageColor.emplace_back())) throw Error("No colour: " + word);
});

// The row for a shared deck. A text that can't be read as one makes Fill() return false.
class ClanDeckWidget : public ClanBaseMessageWidget {
public:
    Ref<Label> author;
    Ref<Avatar> avatar;
    Ref<HeroPortraitWidget> hero;
    Ref<SceneObject> cardParents;
    Ref<Button> copyBtn;
    PARTS(author, avatar, hero, cardParents, copyBtn)

private:
    bool Fill(const ClanMessage& said) override {
        const std::optional<ClanUserDeck> deck = SharedIn<ClanUserDeck>(said);
        if (!deck) return false;
        author->SetPlainText(said.author->Name());
        avatar->SetID(said.author->Avatar());
        const EntityId first = deck->slots.front();  // a deck that was typed by hand may contain any id
        // An id that isn't a hero's gives an empty portrait.
        hero->SetHeroData(IsHeroCard(first) ? std::optional(HeroData::Of(first)) : std::nullopt);
        // Starts at 1 because slot 0 holds the hero.
        std::size_t slot = 1;
        for (Image* card : cardParents->GetAllInChildren<Image>()) {
            // The images are filled in the order of the slots: a deck of 791, 9, 34 puts 9 and 34
            // on the first two. The index stops at the deck's end, so the other images get no face
            // and are hidden.
            const SpritePtr face = slot < deck->slots.size() ? CardRenderer::GetCard(deck->slots[slot++]) : nullptr;
            card->SetSprite(face);
            card->Object().SetActive(face != nullptr);
        }
        WireWithPoint(*copyBtn, &ChatEvents::onCopyDeck, said.id);
        return true;
    }
};
ELEMENT(ClanDeckWidget);

// A new emote plays once, as soon as it is loaded and visible.
class ClanEmoteWidget : public ClanBaseMessageWidget {
public:
    Ref<EmoteAssetLoader> emoteAssetLoader;
    Maybe<Label> author;
    Maybe<Avatar> avatar;
    PARTS(emoteAssetLoader, author, avatar)

private:
    bool Fill(const ClanMessage& said) override {
        const std::optional<ClanUserEmote> emote = SharedIn<ClanUserEmote>(said);
        if (!emote) return false;
        if (author) author->SetPlainText(said.author->Name());
        if (avatar) avatar->SetID(said.author->Avatar());
        // Filling the row again with the same emote keeps the loaded one and doesn't restart it.
        // The exchange stores the new id and compares the old one in one step.
        if (std::exchange(emoteId_, emote->emoteId) == emote->emoteId) return true;
        // Remembered now, because SetCulled clears IsNew when the row appears, and the emote may
        // finish loading only after that.
        autoPlay_ = IsNew && !IsFirstVisit;
        // Dropped before the load, or OnVisible() could play the previous emote in the meantime.
        activeEmote_ = nullptr;
        emoteAssetLoader->LoadEmote(emoteId_, [this](Emote* loaded) {
            activeEmote_ = loaded;
            if (loaded) loaded->AutoStop = true;
            // Loading and coming into view can happen in either order. If the row is still culled,
            // SetCulled calls OnVisible() later.
            if (!IsCulled()) OnVisible();
        });
        return true;
    }

    void OnVisible() override {
        // The order of the conditions matters: autoPlay_ is used up only once an emote is there,
        // so a row that is visible too early still plays it after loading.
        if (activeEmote_ && std::exchange(autoPlay_, false)) activeEmote_->Play();
    }

    void OnDeactivate() override {
        // Without this, a reused row that gets the same emote would return early from Fill() and
        // never load it again.
        emoteId_.clear();
        // When the row is being destroyed, the loader is left alone.
        if (!IsDestroyed()) emoteAssetLoader->Unload();
        ClanBaseMessageWidget::OnDeactivate();
    }

    std::string emoteId_;
    Ref<Emote> activeEmote_;
    bool autoPlay_ = false;
};
ELEMENT(ClanEmoteWidget);

// The date line above the first message of a day.
class DateLimiterWidget : public ClanBaseMessageWidget {
public:
    Ref<Label> text;
    PARTS(text)

private:
    // Uses only the time of the day's first message; the message itself has its own row.
    bool Fill(const ClanMessage& first) override {
        text->SetText(UIConfiguration::FormatLocalDate(first.Time()));
        return true;
    }
};
ELEMENT(DateLimiterWidget);

}  // namespace Korrund
