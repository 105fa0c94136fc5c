#include "Tovrenn.Runtime/core/PlayerSession.h"

#include "Engine/SceneObject.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.PlayerDoc/PlayerDoc.h"
#include "base/Error.h"

namespace Korrund {

ISession& PlayerSession::Create(Corvane::SceneObject& object) {
    PlayerSession& session = object.Add<PlayerSession>();
    session.document_ = std::make_shared<PlayerDoc>();
    if (!JsonDoc::LinkObjectToDoc(DocumentPath, session.document_)) throw Corvane::Error("FAILED_LINK_PLAYERDOC");
    return session;
}

void PlayerSession::Disabled() {
    JsonDoc::Unlink(DocumentPath);
}

std::string PlayerSession::loginUrl() const {
    return SettingsManager::GetValue("gameclient", "loginurl", "");
}

}  // namespace Korrund
