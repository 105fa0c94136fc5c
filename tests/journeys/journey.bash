# Functions for the journey scripts. Each script is called as NAME.sh GAME DATA, and begins with
#     source "$(dirname "$0")/journey.bash"
# A PHONE is a data folder below DATA; all phones play in the same world.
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

# fast GAME OPTION…: runs the game as fast as possible. Half of the usual frame rate saves almost half of the time.
fast() {
    local rate=(--frame-rate 30)
    [[ "$*" != *--frame-rate* ]] || rate=()
    "$@" --headless --fast "${rate[@]}"
}

# play PHONE STEP…: starts the game once and runs the steps.
play() {
    prepare "$@"
    fast "${start[@]}"
}

# launch PHONE STEP…: the same in the background and in real time, for two phones at once.
launch() {
    prepare "$@"
    "${start[@]}" --headless >"$data/$1.log" 2>&1 &
    echo $! >"$data/$1.pid"
}

# finish PHONE: waits for a launched game, and fails if it has failed.
finish() {
    local status=0
    wait "$(cat "$data/$1.pid")" || status=$?
    cat "$data/$1.log"
    return $status
}

# fails WORDS COMMAND…: requires that the command ends with status 1 and prints these words.
fails() {
    local said status=0
    said=$("${@:2}" 2>&1) || status=$?
    [ $status = 1 ] || fail "$said"$'\n'"this should have ended with status 1, not $status: ${*:2}"
    grep -qF -- "$1" <<<"$said" || fail "$said"$'\n'"this should have said \"$1\": ${*:2}"
}

# shop ENTRY MEMBER: a number of the game's data, for example `shop shop_gold_1 price`. ENTRY may contain "%" for any text;
# the first entry counts then.
shop() {
    sqlite3 :memory: "select component.value ->> '\$.gShopEntry.$2'
        from json_tree(readfile('$(dirname "$0")/../../content/data/shop.json')) entity,
            json_each(entity.value, '\$.Components') component
        where entity.type = 'object' and entity.value ->> '\$.name' like '$1' limit 1"
}

# eventually COMMAND…: repeats the command until it succeeds, for at most two minutes.
eventually() {
    for _ in $(seq 1200); do
        "$@" && return
        sleep 0.1
    done
    fail "this never came true: $*"
}
