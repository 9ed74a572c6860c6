#!/usr/bin/env bash
# What tools/prepare.sh installs, and what it says when it cannot. Stand-ins take the place of dpkg-query, apt-get, id and sudo.
set -euo pipefail
cd "$(dirname "$0")/../.."
machine=$(mktemp -d)
trap 'rm -r "$machine"' EXIT
packages=$(sed -n '/^packages=(/,/^)/p' tools/prepare.sh | grep -v '[()]' | xargs)
failures=0

standIn() { # NAME SCRIPT
    printf '#!/bin/bash\n%s\n' "$2" >"$machine/$1"
    chmod +x "$machine/$1"
}
# A new machine: its package database knows nothing, and its user is root.
reset() {
    rm -f "$machine"/*
    for program in bash cat env sed; do ln -s "$(command -v "$program")" "$machine/$program"; done
    standIn dpkg-query 'exit 1'
    standIn apt-get 'for word in "${@:2}"; do [[ $word != [a-z]* ]] || echo "$word" >>"$0.log"; done'
    standIn id 'echo 0'
}
prepare() { status=0 answer=$(PATH=$machine bash -c 'set -euo pipefail; . tools/prepare.sh; echo ready' 2>&1) || status=$?; }
expect() { # WHAT GOT EXPECTED
    [[ $2 = $3 ]] && return
    printf '%s:\n  %s\nshould be\n  %s\n' "$1" "$2" "$3"
    failures=1
}
installed() { [ ! -f "$machine/apt-get.log" ] || xargs <"$machine/apt-get.log"; }

reset
prepare
expect "With an empty database" "$(installed)" "$packages"
expect "After that" "$answer" "*ready"

reset
standIn dpkg-query "for name in $packages; do [ \$name = mold ] || echo \"\$name install ok installed\"; done; exit 1"
prepare
expect "When one is missing" "$(installed)" mold

reset
standIn dpkg-query "for name in $packages; do echo \"\$name install ok installed\"; done"
prepare
expect "When all are there" "$(installed)$answer" ready

# What cannot be done is said in one line below "Installing: ...".
complains() { # WHEN LINE
    prepare
    expect "Status $1" "$status" 1
    expect "$1" "$answer" "Installing: $packages"$'\n'"$2"
}
reset
standIn apt-get '[ "$1" = update ] || printf "E: Unable to locate package %s\n" clang-16 mold >&2; exit 100'
complains "on an older system" "This system does not offer clang-16, mold. *Debian 12*"
reset
standIn apt-get 'case $* in
    *update*) echo "W: Failed to fetch http://debian/  Temporary failure resolving" >&2 ;;
    *) echo "E: Unable to locate package clang-16" >&2; exit 100 ;;
esac'
complains "without a network" "*network*"
reset
standIn apt-get 'exit 100'
complains "when apt-get says nothing" "*Run this*apt-get install $packages"
reset
standIn id 'echo 1000'
complains "without rights" "Only root*apt-get install $packages"
reset
rm "$machine/apt-get"
complains "without apt-get" "apt-get is missing.*"

reset
standIn id 'echo 1000'
standIn sudo '"$@"'
prepare
expect "With sudo" "$(installed)" "$packages"

[ $failures = 0 ] && echo "tools/prepare.sh does what it should."
exit $failures
