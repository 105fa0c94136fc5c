# What the journey scripts share. Each is called as NAME.sh GAME DATA, and begins with
#     source "$(dirname "$0")/journey.bash"
# A PHONE is a data folder below DATA; all phones are in one world.
set -euo pipefail
game=$(realpath "$1") data=$(realpath -m "$2")
rm -rf "$data"
mkdir -p "$data"
world=$data/world  # empty: each phone has its own
options=()  # of all starts that follow: options=(--returning --size 1280x720 --language ar)
trap 'jobs -p | xargs -r kill 2>/dev/null || true' EXIT

fail() {
    echo "$*" >&2
    exit 1
}

prepare() {  # PHONE STEP…: sets `start` to the command
    mkdir -p "$data/$1"
    printf '%s\n' "${@:2}" >"$data/$1.steps"
    start=("$game" ${world:+--world "$world"} --data "$data/$1" --steps "$data/$1.steps" "${options[@]}")
}

# fast GAME OPTION…: as fast as it goes. With half of the usual frames it takes little more than half the time.
fast() {
    local rate=(--frame-rate 30)
    [[ "$*" != *--frame-rate* ]] || rate=()
    "$@" --headless --fast "${rate[@]}"
}

# play PHONE STEP…: one start of the game.
play() {
    prepare "$@"
    fast "${start[@]}"
}

# launch PHONE STEP…: the same in the background and by the wall clock, as two phones at once need it.
launch() {
    prepare "$@"
    "${start[@]}" --headless >"$data/$1.log" 2>&1 &
    echo $! >"$data/$1.pid"
}

# finish PHONE: waits for a game that was launched, and fails with it.
finish() {
    local status=0
    wait "$(cat "$data/$1.pid")" || status=$?
    cat "$data/$1.log"
    return $status
}

# fails WORDS COMMAND…: the command has to end with status 1, not by a crash, and to say these words.
fails() {
    local said status=0
    said=$("${@:2}" 2>&1) || status=$?
    [ $status = 1 ] || fail "$said"$'\n'"this should have ended with status 1, not $status: ${*:2}"
    grep -qF -- "$1" <<<"$said" || fail "$said"$'\n'"this should have said \"$1\": ${*:2}"
}

# eventually COMMAND…: waits until it succeeds, two minutes at most.
eventually() {
    for _ in $(seq 1200); do
        "$@" && return
        sleep 0.1
    done
    fail "this never came true: $*"
}
