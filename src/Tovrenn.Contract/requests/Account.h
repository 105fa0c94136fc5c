/*
 * Declares the account calls: plain structs hold the bodies and the sign-in answer, and constexpr
 * descriptors tie a call's name to its body type, its answer type and the terms of sending. Rpc
 * wraps its terms in a second pair of braces, while RpcNotice and RpcQuestion take them directly.
 * Designated initialisers must follow the order in which the terms are declared, so a term added
 * out of order doesn't compile.
 */
#pragma once

#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct SignInBody {
    std::string token;  // empty: a new user
    FIELDS(SignInBody, token)
};
struct SignInAnswer : RPCResponse {
    std::string user, token;
    FIELDS_FROM(SignInAnswer, RPCResponse, user, token)
};

struct SetPlayerNameBody {
    std::string name;
    FIELDS(SetPlayerNameBody, name)
};

struct EditProfileBody {
    std::string country, avatar;
    FIELDS(EditProfileBody, country, avatar)
};

struct ConfirmUsrVSBody {
    std::int32_t vs = 0;
    FIELDS(ConfirmUsrVSBody, vs)
};

struct FtueCompleteBody {
    std::string name;  // name of the achievement
    FIELDS(FtueCompleteBody, name)
};

struct AppStateChangedBody {
    std::string state;  // "Paused" or "Running"
    FIELDS(AppStateChangedBody, state)
};

struct PushMessageBody {
    // Stays in place unless a title is assigned, whereas the text starts out empty.
    std::string title = "Mirevale";
    std::string text;
    FIELDS(PushMessageBody, title, text)
};

namespace Requests {

inline constexpr Rpc<SignInBody, SignInAnswer> SignIn{{.name = "SignIn", .allowMultiple = true, .isQuiet = true}};
inline constexpr Rpc<SetPlayerNameBody> SetPlayerName{
    {.name = "SetPlayerName", .success = "", .isQuiet = true, .isAwaited = true}};
inline constexpr Rpc<EditProfileBody> EditProfile{
    {.name = "EditProfile", .success = "Success", .anyCase = true, .isQuiet = true, .isAwaited = true}};
// std::nullopt gives no success text at all, which differs from the empty text that SetPlayerName
// gives.
inline constexpr Rpc<NoBody, RawJson> RequestProfile{{.name = "RequestProfile", .success = std::nullopt}};
inline constexpr Rpc<NoBody, RPCBoolResult> DeleteMe{{.name = "DeleteMe", .success = "true"}};

inline constexpr RpcNotice<ConfirmUsrVSBody> ConfirmUsrVS{
    .name = "ConfirmUsrVS", .isQuiet = true, .blanks = {.first = " "}};
inline constexpr RpcNotice<FtueCompleteBody> FtueComplete{.name = "FtueComplete"};
// RawJson takes the place of a body struct, so no member names are fixed here.
inline constexpr RpcNotice<RawJson> SetTrackingData{.name = "SetTrackingData", .isQuiet = true};
// Sets three of the blanks, while ConfirmUsrVS sets just the first and keeps the defaults of the
// others.
inline constexpr RpcNotice<AppStateChangedBody> AppStateChanged{
    .name = "AppStateChanged", .isQuiet = true, .blanks = {.first = " ", .afterColon = "", .last = " "}};

inline constexpr RpcQuestion<std::string> IsInBlackList{.name = "IsInBlackList"};

}  // namespace Requests

namespace Pushes {

inline constexpr RpcPush<PushMessageBody> PushMessage{"PushMessage"};

}  // namespace Pushes
}  // namespace Korrund
