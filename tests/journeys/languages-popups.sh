#!/usr/bin/env bash
# long
# The popups of account and settings have room for their texts in each language, also on the narrowest phone.
source "$(dirname "$0")/journey.bash"
GAME=$game LANGUAGES="de fr es ru it pt tr ja ko he" SHAPES=9x21 "$(dirname "$0")/../../tools/screens" "$data" \
    MiscMenu PopupOptions PopupFtueOptions PopupLanguage PopupName PopupEditName PopupRegion PopupQueryNotifications \
    PopupRating PopupFeedback PopupPrivacy PopupSecureAccount PopupRestoreAccount
