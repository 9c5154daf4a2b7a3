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

# configure FOLDER [OPTION…]. Needed once: the build itself notices new files and changed settings.
configure() {
    # What differs from the last commit compiles alone, and goes on doing so in this folder (cmake/targets.cmake).
    mkdir -p "$1"
    touch "$1/alone.txt"
    git status --porcelain -uall -- '*.cpp' 2>/dev/null | sed 's/^...//; s/.* -> //' |
        sort -u - "$1/alone.txt" >"$1/alone.new"
    cmp -s "$1/alone.new" "$1/alone.txt" || cp "$1/alone.new" "$1/alone.txt"

    [ -f "$1/build.ninja" ] || cmake -G Ninja -S . -B "$@"
}
