#pragma once

#include "Tovrenn.Runtime/clans/profile/PopupClanProfil.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/RowMenu.h"

namespace Korrund {

// A clan's profile: joining and leaving (ClanProfilPresenter.cpp), and the actions on members (MemberActions.cpp).
class ClanProfilPresenter : public PopupObserverPresenter<PopupClanProfil> {
public:
    enum class Source {
        Document,  // the player's own clan, kept up to date from his document
        Servers    // another clan, requested once
    };
    ClanProfilPresenter(const ScreenContext& context, std::string clanId, Source source,
                        std::function<void(const std::string&)> onPlayerProfil = {});

private:
    void Setup() override;
    void OnViewOpened() override;

    IClanManager& Clans() const;
    const std::string& PlayerId() const;
    bool IsLinked() const;                 // the player is in this clan or has applied to it
    const ClanMemberData* Player() const;  // the player's record in this clan, or null

    void OnOwnClanChanged();
    void OnData(const ClanData* data);
    void ShowClan();

    void OnJoin();
    void OnLeave();
    void Share();
    void Ask(const std::string& question, std::function<void()> yes, const char* scene = "");
    void ShowError(const std::string& errorId);
    IClanManager::Done CloseOrShowError();

    // MemberActions.cpp
    void OnMemberSelected(const std::string& memberId, Vec2 position);
    void OnMemberAction(const std::string& memberId, const std::string& word);
    void ChangeMember(const ClanMemberData& member, EClanMemberType role);
    void AskAbout(const ClanMemberData& member, const std::string& textId, std::function<void()> yes,
                  const char* scene = "");
    void OnShowMember(const std::string& playerId);

    const std::string clanId_;
    const Source source_;
    const std::function<void(const std::string&)> onPlayerProfil_;
    std::optional<ClanData> clanData_;  // without the chat; empty until the data has arrived
    ESortingType sortingType_ = ESortingType::medals;
    PopupSlot popup_{*this}, question_{*this}, message_{*this}, memberMenu_{*this};
};

// Returns the entries of the menu beside a member. `actor` is null when the player isn't in that clan.
RowMenu MemberMenu(const ClanMemberData* actor, const ClanMemberData& target);

}  // namespace Korrund
