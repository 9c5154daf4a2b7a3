# shellcheck shell=bash
# Sourced by the commands of the project: installs the packages that are missing, and knows how to build.

cd "$(dirname "${BASH_SOURCE[0]}")/.."

mapfile -t missing < <(comm -13 \
    <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u) \
    <(sed 's/ *#.*//; /^$/d' scripts/packages.txt | sort -u))
if [ ${#missing[@]} != 0 ]; then
    echo "Installing ${missing[*]} (a minute or two)"
    root() { if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi; }
    root apt-get update -qq
    root env DEBIAN_FRONTEND=noninteractive apt-get install -qq --no-install-recommends "${missing[@]}" >/dev/null
fi

# inTurn FOLDER COMMAND…: two builds of one folder would disturb each other. What the command leaves running doesn't keep
# the lock.
inTurn() {
    flock --nonblock "$1/lock" true || echo "Another build is at work in $1; this one comes after it" >&2
    flock --close "$1/lock" "${@:2}"
}

# configure FOLDER [OPTION…]. Needed once: the build itself notices new files and changed settings.
configure() {
    # What differs from the last commit compiles alone, and goes on doing so in this folder (cmake/targets.cmake).
    mkdir -p "$1"
    : >>"$1/alone.txt"
    local alone
    alone=$(git status --porcelain -uall -- '*.cpp' 2>/dev/null | sed 's/^...//; s/.* -> //' |
        sort -u - "$1/alone.txt")
    [ "$alone" = "$(<"$1/alone.txt")" ] || echo "$alone" >"$1/alone.txt"

    [ -f "$1/build.ninja" ] || inTurn "$1" cmake -G Ninja -S . -B "$@"
}
