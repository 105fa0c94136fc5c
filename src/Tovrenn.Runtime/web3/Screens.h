#pragma once

#include <functional>
#include <string>

#include "Engine/Routine.h"

namespace Corvane {
class PopupSlot;
}

// What other features may open of the player's wallet. Only sessions with an IWeb3Manager have one.

namespace Korrund {

class IWeb3Manager;
class ScreenContext;
struct GGoldMine;
struct Mail;
struct Token;

// --- the wallet itself. `closed` is called however it has gone: ask the IWeb3Manager.

// Lets the player sign in, and notes from where he did.
Corvane::Routine ConnectWallet(IWeb3Manager& wallet, std::string from);
// Tells him why he needs a wallet, and lets him connect it.
void ShowWalletPrompt(Corvane::PopupSlot& slot, const ScreenContext& context, std::string why,
                      std::function<void()> closed);
// Proves to the servers that the connected wallet is his.
void ShowWalletProof(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> closed);

// --- what lies in it

void ShowInventoryChest(Corvane::PopupSlot& slot, const ScreenContext& context, const Token& crate,
                        std::function<void()> closed);
void ShowInventoryMineBot(Corvane::PopupSlot& slot, const ScreenContext& context, const Token& bot,
                          std::function<void()> closed);
void ShowInventoryAvatar(Corvane::PopupSlot& slot, const ScreenContext& context, std::string avatarId,
                         std::function<void()> closed);

// --- what the game gives for it

// The mining bot that welcomes him. It can be claimed only with a wallet.
void ShowClaimMineBot(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void(bool claimed)> closed);
// A mining bot that the shop has from now on.
void ShowAvailableMineBot(Corvane::PopupSlot& slot, const ScreenContext& context, const GGoldMine& mine,
                          std::function<void(bool toShop)> closed);

// --- hero tokens for VNTR

void ShowTokenConversion(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> toBattlepass);
// What came of a conversion, as the servers' mail tells it.
void ShowConversionMail(Corvane::PopupSlot& slot, const ScreenContext& context, const Mail& mail,
                        std::function<void()> closed);

}  // namespace Korrund
