#pragma once

#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// A message that looks like a letter.
class PopupMail : public PopupMessage {};
VIEW(PopupMail);

}  // namespace Korrund
