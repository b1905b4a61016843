# Sourced by the scripts that build: installs what is missing, and builds one configuration under build/.

ROOT=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
CORES=$(getconf _NPROCESSORS_ONLN)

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

# configure NAME [CMAKE OPTIONS]: sets build/NAME up, unless it has these options already. One that was moved or copied
# here would go on building the old folder.
configure() {
    local folder=$ROOT/build/$1
    shift
    [ "$(cat "$folder/options" 2>/dev/null)" != "$ROOT $*" ] || return 0
    say "Configuring ${folder#"$ROOT"/}"
    rm -rf "$folder"
    cmake -S "$ROOT" -B "$folder" -G Ninja --log-level=WARNING "$@" >&2
    echo "$ROOT $*" >"$folder/options"
}

# build NAME TARGET. What was edited meanwhile would pass for built from then on, so it is made to look new.
build() (
    say "Building build/$1"
    begun=$(mktemp)
    trap 'find "$ROOT"/{src,tests,bench} -name "*.[ch]*" -newer "$begun" -exec touch {} +; rm "$begun"' EXIT
    cmake --build "$ROOT/build/$1" --target "$2" --parallel "$CORES" </dev/null >&2
)

# The long plays and the game, optimised and with assertions on.
build_plays() {
    configure plays -DMARRAM_PLAYS=ON
    build plays all
}
