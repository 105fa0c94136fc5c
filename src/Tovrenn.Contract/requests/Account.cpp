/*
 * Applies RECORD to the body and answer structs that the account header declares.
 */
#include "Tovrenn.Contract/requests/Account.h"

namespace Korrund {

RECORD(SignInBody)
RECORD(SignInAnswer)
RECORD(SetPlayerNameBody)
RECORD(EditProfileBody)
RECORD(ConfirmUsrVSBody)
RECORD(FtueCompleteBody)
RECORD(AppStateChangedBody)
RECORD(PushMessageBody)

}  // namespace Korrund
