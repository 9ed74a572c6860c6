# Sourced by ./play, ./test and the scripts in this folder: installs what is missing and sets up a build folder. Started by
# itself it only installs.
set -euo pipefail

clang=19 # Debian 12 and 13 both offer it, so that everybody builds with the same one
packages=(
    mold ccache cmake ninja-build pkg-config
    libsdl2-dev libx11-dev libepoxy-dev libegl-dev libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libfribidi-dev libtinygltf-dev libpng-dev libturbojpeg0-dev
    fonts-noto-cjk fonts-woowa-bm fonts-reggae fonts-averia-serif-gwf fonts-averia-sans-gwf fonts-dejavu-core
    libopenal-dev libvorbis-dev libcurl4-openssl-dev libmosquitto-dev
    nlohmann-json3-dev libssl-dev libzip-dev zlib1g-dev libgtest-dev libgmock-dev libbenchmark-dev
    "clang-$clang" "libclang-rt-$clang-dev"
)
# A test speaks to this broker. Whoever installs by hand gets it, too, so that ./test does not ask again.
broker=mosquitto
[[ ${0##*/} != @(test|prepare.sh) ]] || packages+=("$broker")

# Ends the script with a line that says what is wrong and what to do about it.
fail() {
    echo "$*" >&2
    exit 1
}
# For commands that fail without a message of their own.
set -E
trap '((BASH_SUBSHELL)) || echo "$0 has stopped because this command failed: $BASH_COMMAND" >&2' ERR

quoted() { [[ $1 =~ ^[[:alnum:]/._-]+$ ]] && echo "$1" || echo "${1@Q}"; }

answer= # of apt-get, with that of the update before
asRoot=() # what its commands begin with
aptGet() {
    command -v apt-get >/dev/null || fail "apt-get is missing. Use Debian 12 or 13."
    if [ "$(id -u)" != 0 ]; then
        # Debian's installer leaves sudo out when root has a password, and sudo does not serve everybody.
        { command -v sudo >/dev/null && sudo true; } || fail "Only root can install packages. Run this, then start again:" \
            "su - -c $(quoted "bash $(quoted "$PWD/tools/prepare.sh")")"
        asRoot=(sudo)
    fi
    answer+=$("${asRoot[@]}" env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -qq -o DPkg::Lock::Timeout=300 "$@" 2>&1 >/dev/null)
}

failToInstall() {
    [[ ! $answer =~ "Temporary failure"|"Could not connect"|"Unable to fetch" ]] ||
        fail "The packages cannot be downloaded. Check the network connection, then start again."
    fail "$@"
}
installPackages() {
    echo "Installing: $*"
    aptGet update || true # a source that cannot be read matters only if a package comes from it
    answer+=$'\n'
    if aptGet install -y --no-install-recommends "$@"; then
        # Its package starts a service, now and with the machine. The test starts a broker of its own.
        [[ " $* " != *" $broker "* ]] || "${asRoot[@]}" systemctl disable --now "$broker" &>/dev/null || true
        return
    fi
    local unknown
    unknown=$(sed -n "s/^E: Unable to locate package //p; s/^E: Package '\(.*\)' has no installation candidate/\1/p" <<<"$answer")
    [ ! "$unknown" ] || failToInstall "This system does not offer ${unknown//$'\n'/, }. Use Debian 12 or 13."
    failToInstall "The packages cannot be installed. Run this to see why: apt-get install $*"
}

# dpkg-query fails when it does not know one of the names; the others are listed all the same.
installed=$'\n'$( (dpkg-query -W -f='${Package} ${Status}\n' "${packages[@]}" 2>/dev/null || true) |
    sed -n 's/ install ok installed$//p')$'\n'
isInstalled() { [[ $installed == *$'\n'"$1"$'\n'* ]]; }

missing=()
for package in "${packages[@]}"; do isInstalled "$package" || missing+=("$package"); done
[ ${#missing[@]} = 0 ] || installPackages "${missing[@]}"

# Two builds in one folder would break each other, so the second one waits. The caller has opened the lock as file 8.
lock() {
    flock --nonblock 8 && return
    echo "Waiting for another build in this folder" >&2
    flock 8
}

# configure FOLDER [CMAKE OPTION ...]
# Does nothing if the folder was set up in this place with these options before: each build looks for changes itself. A
# checkout that was copied or moved would go on with the sources of the old place.
configure() {
    local folder=$1
    shift
    local options="-G Ninja -DCMAKE_CXX_COMPILER=clang++-$clang $*"
    local setUp="$options"$'\n'"$PWD"
    mkdir -p "$folder"
    {
        lock
        [ -f "$folder/build.ninja" ] && [ "$(cat "$folder/options" 2>/dev/null)" = "$setUp" ] && return
        cmake --fresh -S . -B "$folder" $options >/dev/null
        echo "$setUp" >"$folder/options"
    } 8>"$folder/lock"
}

# compile FOLDER TARGET ...
compile() {
    lock
    # After the clock was set back, ninja would build files from the future each time, and miss what is edited now.
    local now
    now=$(date +@%s.%N)
    find . -name .git -prune -o -newermt "$now" -exec touch -cd "$now" {} + 2>/dev/null || true # other builds delete files
    cmake --build "$1" --target "${@:2}" 8>&-
} 8>"$1/lock"
