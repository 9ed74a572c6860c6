# Sourced by ./play and ./test: installs what is missing and sets up a build folder.

packages=(
    clang-16 clang-format-16 libclang-rt-16-dev mold ccache cmake ninja-build pkg-config
    libsdl2-dev libepoxy-dev libegl-dev libegl-mesa0 libgl1-mesa-dri
    libfreetype-dev libharfbuzz-dev libglm-dev libtinygltf-dev libpng-dev libturbojpeg0-dev
    fonts-noto-cjk fonts-woowa-bm fonts-reggae fonts-averia-serif-gwf fonts-averia-sans-gwf
    libopenal-dev libvorbis-dev libcurl4-openssl-dev libmosquitto-dev mosquitto
    nlohmann-json3-dev libssl-dev libzip-dev zlib1g-dev libgtest-dev libgmock-dev libbenchmark-dev
)

# dpkg-query fails when it does not know one of the names; the others are listed all the same.
installed=$( (dpkg-query -W -f='${Package} ${Status}\n' "${packages[@]}" 2>/dev/null || true) | sed -n 's/ install ok installed$//p')
missing=()
for package in "${packages[@]}"; do
    [[ $'\n'$installed$'\n' == *$'\n'"$package"$'\n'* ]] || missing+=("$package")
done
if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing: ${missing[*]}"
    as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
fi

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
