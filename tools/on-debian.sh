#!/usr/bin/env bash
# Runs a command on a bare Debian of another release, as on a new machine, in a clone of what is committed here:
#   tools/on-debian.sh trixie ./test.sh
#   tools/on-debian.sh sid './run.sh --version'
# Needs Debian and root. What is installed and built there stays in /var/tmp/debian-RELEASE for the next time.
set -euo pipefail
[ $# = 2 ] || { sed -n '2,5s/^# //p' "$0"; exit 2; }
export system=/var/tmp/debian-$1 command=$2 checkout
checkout=$(realpath "$(dirname "$0")/..")

if [ ! -e "$system/checkout" ]; then
    command -v mmdebstrap >/dev/null || apt-get install -y -qq --no-install-recommends mmdebstrap >/dev/null
    rm -rf "$system"
    mirror=$(apt-get indextargets --format '$(REPO_URI)' 'Origin: Debian' | grep -v security | head -n 1)
    dates=$(apt-config dump | grep '^Acquire::Check-' || true)  # whether an old copy of the packages will do
    mmdebstrap --quiet --variant=minbase --include=git,ca-certificates ${dates:+--aptopt="$dates"} "$1" "$system" "$mirror"
    mkdir "$system/checkout"
fi
cp /etc/resolv.conf /etc/hosts "$system/etc/"

# The mounts end with the command.
exec unshare --mount --fork bash -ec '
    mount -t proc proc "$system/proc"
    mount -t sysfs sys "$system/sys"
    mount -t tmpfs tmp "$system/tmp"
    mount --rbind /dev "$system/dev"
    mount --bind "$checkout" "$system/checkout"
    exec chroot "$system" env -i HOME=/root LANG=C.UTF-8 PATH=/usr/sbin:/usr/bin:/sbin:/bin command="$command" bash -ec "
        git config --global safe.directory \"*\"
        [ -d game ] || git clone -q checkout game
        cd game
        git fetch -q ../checkout HEAD
        git reset -q --hard FETCH_HEAD
        eval \"\$command\""'
