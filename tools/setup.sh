# Functions that ./play, ./test and .ci/run source. They install missing dependencies, or name them and exit.

need_dotnet() {
    command -v dotnet >/dev/null && dotnet --list-sdks | grep -q '^10\.' && return
    echo "The .NET 10 SDK is missing: https://dotnet.microsoft.com/download" >&2
    exit 1
}

# needs_build FILE [FOLDER ...] - whether the source code, or a file in the folders, is newer than this result of a build.
# It checks file times, because an up-to-date dotnet build takes longer than the start of the game.
needs_build() {
    [ ! -f "$1" ] || [ -n "$(find "$root/src" "$root"/Directory.* "${@:2}" \( -name bin -o -name obj \) -prune -o -newer "$1" -print -quit)" ]
}

# need_libraries LIBRARY:PACKAGE ... - installs the packages of missing libraries (Debian and Ubuntu, as root), or names them.
need_libraries() {
    [ "$(uname)" = Linux ] || return 0
    local known missing=() packages=() entry
    known=$(PATH=$PATH:/sbin:/usr/sbin ldconfig -p 2>/dev/null || true)
    for entry in "$@"; do
        case "$known" in
            *"${entry%%:*}"*) ;;
            *) missing+=("${entry%%:*}") packages+=("${entry##*:}") ;;
        esac
    done
    [ ${#missing[@]} = 0 ] || need_packages "${packages[@]}"
}

need_packages() {
    if ! command -v apt-get >/dev/null; then
        echo "Please install the packages of your system for: $*" >&2
        exit 1
    elif [ "$(id -u)" != 0 ]; then
        echo "Please install the missing system packages: sudo apt-get install $*" >&2
        exit 1
    fi
    echo "Installing $*"
    # Another start of the game may be installing them already.
    apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -o DPkg::Lock::Timeout=300 -qq -y --no-install-recommends "$@" >/dev/null
}

need_text_libraries() {
    need_libraries libfontconfig.so.1:libfontconfig1
}

need_window_libraries() {
    need_text_libraries
    need_libraries libX11.so.6:libx11-6 libXext.so.6:libxext6 libXcursor.so.1:libxcursor1 libXi.so.6:libxi6 libXrandr.so.2:libxrandr2 \
        libXfixes.so.3:libxfixes3 libxkbcommon.so.0:libxkbcommon0 libGL.so.1:libgl1 libEGL.so.1:libegl1 libGLX_mesa.so.0:libglx-mesa0
}

# Fonts for the languages whose letters the shipped fonts lack. The game also runs without them, so a failure is not fatal.
need_fonts() {
    [ "$(uname)" = Linux ] || return 0
    if command -v fc-list >/dev/null && [ -n "$(fc-list :lang=th)" ] && [ -n "$(fc-list :lang=ja)" ]; then
        return
    fi
    (need_packages fontconfig fonts-noto-core fonts-droid-fallback) || true
}

need_virtual_screen() {
    command -v Xvfb >/dev/null || need_packages xvfb libgl1-mesa-dri
}

# Starts a virtual display, which ends with the script.
start_virtual_screen() {
    need_virtual_screen
    local number
    number=$(mktemp)
    Xvfb -displayfd 3 -screen 0 1920x1080x24 -nolisten tcp -noreset 3>"$number" 2>/dev/null &
    virtual_screen=$!
    trap 'kill $virtual_screen 2>/dev/null' EXIT
    for _ in $(seq 600); do
        [ -s "$number" ] && break
        sleep 0.1
    done
    export DISPLAY=":$(cat "$number")"
    unset WAYLAND_DISPLAY
    rm "$number"
}
