#pragma once

#include <functional>
#include <string>

#include "Engine/Routine.h"

namespace Corvane {
class PopupSlot;
}

// The screens of the player's wallet that other features may open. They need a session with an IWeb3Manager.

namespace Korrund {

class IWeb3Manager;
class ScreenContext;
struct GGoldMine;
struct Mail;
struct Token;

// --- connecting a wallet. `closed` is called in any case: check the IWeb3Manager for the result.

// Lets the player sign in. `from` names the screen for analytics.
Routine ConnectWallet(IWeb3Manager& wallet, std::string from);
// Explains why the player needs a wallet, and lets him connect it.
void ShowWalletPrompt(PopupSlot& slot, const ScreenContext& context, std::string why, std::function<void()> closed);
// Proves to the servers that the player owns the connected wallet.
void ShowWalletProof(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// --- items of the wallet

void ShowInventoryChest(PopupSlot& slot, const ScreenContext& context, const Token& crate,
                        std::function<void()> closed);
void ShowInventoryMineBot(PopupSlot& slot, const ScreenContext& context, const Token& bot,
                          std::function<void()> closed);
void ShowInventoryAvatar(PopupSlot& slot, const ScreenContext& context, std::string avatarId,
                         std::function<void()> closed);

// --- gifts for connecting a wallet

// Offers the welcome gift, a mining bot. The player needs a wallet to claim it.
void ShowClaimMineBot(PopupSlot& slot, const ScreenContext& context, std::function<void(bool claimed)> closed);
// Announces a mining bot that is new in the shop.
void ShowAvailableMineBot(PopupSlot& slot, const ScreenContext& context, const GGoldMine& mine,
                          std::function<void(bool toShop)> closed);

// --- hero tokens for VNTR

void ShowTokenConversion(PopupSlot& slot, const ScreenContext& context, std::function<void()> toBattlepass);
// Shows the result of a conversion from the servers' mail.
void ShowConversionMail(PopupSlot& slot, const ScreenContext& context, const Mail& mail, std::function<void()> closed);

}  // namespace Korrund
