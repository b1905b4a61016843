# Sourced by the scripts that build: installs what is missing, and builds one configuration under build/.

ROOT=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

say() { printf '== %s\n' "$*" >&2; }

# wanted_packages game|tests
wanted_packages() {
    local list
    list=$(sed 's/#.*//' "$ROOT/tools/packages.txt")
    if [ "$1" = game ]; then echo ${list%%tests:*}; else echo ${list/tests:/}; fi
}

# install_packages game|tests
install_packages() {
    local package installed missing=() sudo=()
    if ! command -v apt-get >/dev/null; then
        [ -d "$ROOT/build" ] || say "This is not Debian or Ubuntu. Install your system's packages for: $(wanted_packages "$1")"
        return
    fi
    installed=$(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n')
    for package in $(wanted_packages "$1"); do
        grep -qxF "ii $package" <<<"$installed" || missing+=("$package")
    done
    [ ${#missing[@]} -gt 0 ] || return 0

    say "Installing ${missing[*]}"
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || { say "That needs root, and there is no sudo. Install them and try again."; exit 1; }
        sudo=(sudo)
    fi
    "${sudo[@]}" apt-get update -qq </dev/null >&2
    "${sudo[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" </dev/null >&2
}

# build NAME TARGET [CMAKE OPTIONS]: configures build/NAME when its options have changed, and builds the target.
build() {
    local folder=$ROOT/build/$1 target=$2
    shift 2
    if [ "$(cat "$folder/options" 2>/dev/null)" != "$*" ]; then
        say "Configuring ${folder#"$ROOT"/}"
        cmake -S "$ROOT" -B "$folder" -G Ninja --log-level=WARNING "$@" >&2
        echo "$*" >"$folder/options"
    fi
    say "Building ${folder#"$ROOT"/}"
    cmake --build "$folder" --target "$target" --parallel "$(getconf _NPROCESSORS_ONLN)" </dev/null >&2
}
