# The tallest and the widest screen, during the widest part of the camera's intro and at rest.
source "$(dirname "$0")/journey.bash"
for shown in moonpool:540x1260 heather:720x960; do
    meadow=${shown%:*}
    options=(--returning --size "${shown#*:}")
    play "$meadow" settle "world match start Ranking $meadow" "state match" "see LoadingScreen" "world match skip 7" \
        "gone LoadingScreen" "call GameCamera PlayIntro" "shot intro.png" "sleep 2" "shot rest.png"
done
