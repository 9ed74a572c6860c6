#!/usr/bin/env bash
# Somebody edits a header while it is precompiled, or while an object is compiled with it. That object has the old members of a
# class: tools/cached must never take it from the cache for the new text.
set -euo pipefail
cd "$(dirname "$0")/../.."
. tools/prepare.sh
mkdir -p build
trial=$(mktemp -d "$PWD/build/cached.XXXXXX")
trap 'rm -r "$trial"' EXIT
export CCACHE_DIR=$trial/cache
mkdir -p "$trial/tools" "$trial/build/CMakeFiles"
cp tools/cached "$trial/tools"
cd "$trial/build"

cat >clang++ <<END
#!/bin/bash
edit() { rm moment; sleep 0.05; sed -i 's/first, second/second, first/' ../Pair.h; }
moment=\$(cat moment 2>/dev/null)
[[ \$moment != -E || " \$* " != *" -E "* ]] || edit
clang++-$clang "\$@" || exit
[[ \$moment != -emit-pch || " \$* " != *" -emit-pch "* ]] || edit
END
chmod +x clang++
header=$PWD/CMakeFiles/cmake_pch.hxx
echo '#include "../../Pair.h"' >"$header"
echo 'int main() { return Pair{1, 2}.first; }' >../Main.cpp

run() { "$trial/tools/cached" ./clang++ -Xclang -fno-pch-timestamp "$@"; }
precompile() { run -Xclang -emit-pch -x c++-header -MD -MF "$header.pch.d" -o "$header.pch" -c "$header"; }
compile() { run -Xclang -include-pch -Xclang "$header.pch" -Xclang -include -Xclang "$header" -o Main.o -c ../Main.cpp; }

for moment in -emit-pch -E; do
    rm -rf "$CCACHE_DIR"
    printf '#pragma once\nstruct Pair { int first, second; };\n' >../Pair.h
    [ $moment != -E ] || precompile
    printf %s "$moment" >moment
    [ $moment = -E ] || precompile
    compile
    [ ! -f moment ] || fail "Nothing was edited during $moment."
    precompile
    compile
    "clang++-$clang" Main.o -o main
    ./main && first=0 || first=$?
    [ $first = 2 ] || fail "After an edit during $moment the object has the old members."
done
