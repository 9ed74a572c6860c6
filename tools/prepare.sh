# Sourced by ./play, ./test and the scripts in this folder: installs what is missing and sets up a build folder.

packages=(
    clang-16 clang-format-16 libclang-rt-16-dev mold ccache cmake ninja-build pkg-config
    libsdl2-dev libepoxy-dev libegl-dev libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libglm-dev libtinygltf-dev libpng-dev libturbojpeg0-dev
    fonts-noto-cjk fonts-woowa-bm fonts-reggae fonts-averia-serif-gwf fonts-averia-sans-gwf
    libopenal-dev libvorbis-dev libcurl4-openssl-dev libmosquitto-dev mosquitto
    nlohmann-json3-dev libssl-dev libzip-dev zlib1g-dev libgtest-dev libgmock-dev libbenchmark-dev
)

# Ends the script with a line that says what is wrong and what to do about it.
fail() {
    echo "$*" >&2
    exit 1
}
# For commands that fail without a message of their own.
set -E
trap '((BASH_SUBSHELL)) || echo "$0 has stopped because this command failed: $BASH_COMMAND" >&2' ERR

installPackages() {
    echo "Installing: $*"
    command -v apt-get >/dev/null || fail "apt-get is missing. Use Debian 12 or a system derived from it."
    local as_root=() answer unknown
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Only root can install packages. Run as root, then start again: apt-get install $*"
        as_root=(sudo)
    fi
    # A package source that cannot be read matters only if a package comes from it.
    answer=$("${as_root[@]}" env LC_ALL=C apt-get update -qq 2>&1) || true
    answer+=$'\n'$("${as_root[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get install -y -qq \
        --no-install-recommends -o DPkg::Lock::Timeout=300 "$@" 2>&1 >/dev/null) && return
    [[ ! $answer =~ "Temporary failure"|"Could not connect"|"Unable to fetch" ]] ||
        fail "The packages cannot be downloaded. Check the network connection, then start again."
    unknown=$(sed -n "s/^E: Unable to locate package //p; s/^E: Package '\(.*\)' has no installation candidate/\1/p" <<<"$answer")
    [ ! "$unknown" ] || fail "This system does not offer ${unknown//$'\n'/, }. Use Debian 12 or a system derived from it."
    fail "The packages cannot be installed. Run this to see why: ${as_root[*]} apt-get install $*"
}

# dpkg-query fails when it does not know one of the names; the others are listed all the same.
installed=$( (dpkg-query -W -f='${Package} ${Status}\n' "${packages[@]}" 2>/dev/null || true) | sed -n 's/ install ok installed$//p')
missing=()
for package in "${packages[@]}"; do
    [[ $'\n'$installed$'\n' == *$'\n'"$package"$'\n'* ]] || missing+=("$package")
done
[ ${#missing[@]} = 0 ] || installPackages "${missing[@]}"

# configure FOLDER [CMAKE OPTION ...]
# Does nothing if the folder was set up with these options before: each build looks for changes itself.
configure() {
    local folder=$1
    shift
    local options="-G Ninja -DCMAKE_CXX_COMPILER=clang++-16 $*"
    [ -f "$folder/build.ninja" ] && [ "$(cat "$folder/options" 2>/dev/null)" = "$options" ] && return
    cmake -S . -B "$folder" $options >/dev/null
    echo "$options" >"$folder/options"
}
