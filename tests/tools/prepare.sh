#!/usr/bin/env bash
# What tools/prepare.sh installs and sets up, and what it says when it cannot. Stand-ins take the place of dpkg-query, apt-get,
# cmake, id and sudo.
set -euo pipefail
cd "$(dirname "$0")/../.."
mkdir -p build # nothing may be started from some temporary folders
trial=$(mktemp -d "$PWD/build/prepare.XXXXXX")
trap 'rm -r "$trial"' EXIT
machine=$trial/machine
checkout="$trial/my game"
mkdir -p "$machine" "$checkout/tools" "$checkout/build"
cp tools/prepare.sh "$checkout/tools"
packages=$(eval "$(sed -n '/^clang=/p; /^packages=(/,/^)/p' tools/prepare.sh)" && echo "${packages[*]}")
failures=0

standIn() { # NAME SCRIPT
    printf '#!/bin/bash\n%s\n' "$2" >"$machine/$1"
    chmod +x "$machine/$1"
}
# A new machine with Debian 12: its package database knows nothing, and its user is root.
reset() {
    rm -f "$machine"/* "$checkout/build/options"
    for program in bash cat env flock mkdir sed sort tail; do ln -s "$(command -v "$program")" "$machine/$program"; done
    standIn dpkg-query 'exit 1'
    standIn apt-get '[[ " $* " != *" install "* ]] || for word in "${@:7}"; do echo "$word" >>"$0.log"; done'
    standIn id 'echo 0'
}
onMachine() { env -i PATH="$machine" bash -c "$@"; } # without the environment of the user
prepare() { # [NAME OF THE SCRIPT THAT SOURCES IT]
    status=0
    answer=$(cd "$checkout" && onMachine 'set -euo pipefail; . tools/prepare.sh; echo ready' \
        "${1:-./play}" 2>&1) || status=$?
}
expect() { # WHAT GOT EXPECTED
    [[ $2 = $3 ]] && return
    printf '%s:\n  %s\nshould be\n  %s\n' "$1" "$2" "$3"
    failures=1
}
installed() { [ ! -f "$machine/apt-get.log" ] || xargs <"$machine/apt-get.log"; }
has() { standIn dpkg-query "printf '%s install ok installed\n' $*; exit 1"; }

reset
prepare
expect "On Debian 12" "$(installed)" "$packages"
expect "After that" "$answer" "*ready"

reset # only the tests need the broker, and not its service
standIn systemctl 'echo "$*" >>"$0.log"'
prepare ./test
expect "For the tests" "$(installed)" "$packages mosquitto"
expect "Services that are switched off" "$(cat "$machine/systemctl.log")" "disable --now mosquitto"

reset
has "${packages/mold /}"
prepare
expect "When one is missing" "$(installed)" mold

reset
has "$packages"
prepare
expect "When all are there" "$(installed)$answer" "ready"

reset
has "$packages"
standIn apt-get 'echo "W: Failed to fetch http://debian/  Temporary failure resolving" >&2; exit 100'
prepare
expect "Without a network, when all are there" "$answer" "ready"

# What cannot be done is said in one line at the end.
complains() { # WHEN LINE
    prepare
    expect "Status $1" "$status" 1
    expect "$1" "${answer##*$'\n'}" "$2"
}
reset
standIn apt-get '[[ " $* " == *" update "* ]] || { printf "E: Unable to locate package %s\n" mold libzip-dev >&2; exit 100; }'
complains "on an older system" "This system does not offer mold, libzip-dev. *Debian 12 or 13*"
reset
standIn apt-get 'case $* in
    *update*) echo "W: Failed to fetch http://debian/  Temporary failure resolving" >&2 ;;
    *) echo "E: Unable to locate package mold" >&2; exit 100 ;;
esac'
complains "without a network" "*network*"
reset
standIn apt-get 'exit 100'
complains "when apt-get says nothing" "*Run this*apt-get install $packages"
reset
standIn id 'echo 1000'
complains "without sudo" "Only root*: su - -c *"
command=${answer#*su - -c }
standIn id 'echo 0'
(cd / && eval "onMachine $command" >/dev/null)
expect "What root is asked to run" "$(installed)" "$packages mosquitto"
reset
standIn id 'echo 1000'
standIn sudo 'echo "You are not in the sudoers file." >&2; exit 1'
complains "without a right to use sudo" "Only root*: su - -c *"
reset
rm "$machine/apt-get"
complains "without apt-get" "apt-get is missing.*"

reset
standIn id 'echo 1000'
standIn sudo '"$@"'
prepare
expect "With sudo" "$(installed)" "$packages"

# A folder is set up once, and anew in another place.
reset
has "$packages"
standIn cmake 'touch build/build.ninja; echo "$PWD" >>"$0.log"'
setUp() { (cd "$1" && onMachine 'set -euo pipefail; . tools/prepare.sh; configure build' 2>&1); }
ln -s "$(command -v touch)" "$machine/touch"
setUp "$checkout" && setUp "$checkout"
mv "$checkout" "$trial/moved" && setUp "$trial/moved"
cp -r "$trial/moved" "$trial/copied" && setUp "$trial/copied" && setUp "$trial/moved"
expect "Folders that were set up" "$(cat "$machine/cmake.log")" "$checkout"$'\n'"$trial/moved"$'\n'"$trial/copied"

# Two builds of a folder take turns.
standIn cmake 'echo "begins" >>"$0.log"
for ((tries = 0; tries < 600; tries++)); do [ -s "'"$trial"'/one" ] || [ -s "'"$trial"'/other" ] && break; sleep 0.1; done # the other one waits
echo "ends" >>"$0.log"'
for program in date find sleep; do ln -s "$(command -v $program)" "$machine/$program"; done
rm "$machine/cmake.log"
touch -d tomorrow "$trial/moved/build/game"
compileGame() { (cd "$trial/moved" && onMachine '. tools/prepare.sh; compile build game' 2>&1); }
compileGame >"$trial/one" &
compileGame >"$trial/other"
wait
expect "Two builds at once" "$(xargs <"$machine/cmake.log"): $(cat "$trial/one" "$trial/other")" \
    "begins ends begins ends: Waiting for another build in this folder"
expect "Files from the future after a build" "$(find "$trial/moved" -newermt now)" ""

[ $failures = 0 ] && echo "tools/prepare.sh does what it should."
exit $failures
