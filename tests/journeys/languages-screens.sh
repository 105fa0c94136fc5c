#!/usr/bin/env bash
# long
# Every screen has room for its texts in each language. The account and settings screens are also tested on the
# narrowest phone.
source "$(dirname "$0")/journey.bash"
screens=$(dirname "$0")/../../tools/screens
export GAME=$game
for languages in "de fr es ru it" "pt tr ja ko he"; do
    LANGUAGES=$languages SHAPES=9x16 "$screens" "$data"
done
LANGUAGES="de fr es ru it pt tr ja ko he" SHAPES=9x21 "$screens" "$data" \
    MiscMenu PopupOptions PopupFtueOptions PopupLanguage PopupName PopupEditName PopupRegion PopupQueryNotifications \
    PopupRating PopupFeedback PopupPrivacy PopupSecureAccount PopupRestoreAccount
