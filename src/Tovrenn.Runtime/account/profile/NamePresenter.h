#pragma once

#include "Tovrenn.Runtime/account/profile/NameView.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Sends the name typed into a NameView to the servers, and closes when they accept it.
template <class T>
class NamePresenter : public PopupPresenter<T> {
protected:
    using PopupPresenter<T>::PopupPresenter;

    IPlayerManager& Player() const { return *this->Session().playerManager(); }

    // Returns false when there is nothing to send. The popup then closes or shows the error.
    bool IsNewName(const std::string& name) {
        if (!name.empty() && name == Player().GetPlayerName()) return this->Stop(), false;
        const std::string error = NameError(name);
        this->view->SetErrorId(error);
        return error.empty();
    }

    void SendName(const std::string& name) {
        this->view->SetInteractable(false);
        Player().SetPlayerName(name, this->WhileAlive([this](const std::string& error) {
            if (!this->IsPresenting()) return;
            this->view->SetInteractable(true);
            error.empty() ? this->Stop() : this->view->SetErrorId(error);
        }));
    }
};

}  // namespace Korrund
