# Sourced by ./play and ./test: installs what is missing and builds into build/.

install_missing_packages() {  # install_missing_packages [LIST]
    local missing
    missing=$(while read -r package; do
        dpkg-query -W -f='${db:Status-Status}' "$package" 2>/dev/null | grep -qx installed || echo "$package"
    done < "${1:-tools/packages.txt}")
    [ -n "$missing" ] || return 0

    local as_root=""
    if [ "$(id -u)" -ne 0 ]; then
        command -v sudo >/dev/null && as_root="sudo"
        if [ -z "$as_root" ] || ! sudo true; then  # sudo -v wants a password even where a rule asks for none
            echo "Packages are missing, which an administrator has to install:" >&2
            echo "   " $as_root apt-get update "&&" $as_root apt-get install --no-install-recommends $missing >&2
            exit 1
        fi
    fi
    echo "Installing:" $missing
    $as_root apt-get update -qq &&
        $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >/dev/null || {
        echo "The packages above could not be installed; see the messages before this line." >&2
        exit 1
    }
}

build() {  # build TARGET...
    install_missing_packages
    if [ -f build/.ninja_log ] && [ ! -w build/.ninja_log ] && [ ! -O build/.ninja_log ]; then
        echo "Another user has built the game here. To make it yours: sudo chown -R $(id -un) '$PWD/build'" >&2
        exit 1
    fi
    [ -f build/build.ninja ] || cmake -S . -B build -G Ninja >/dev/null || exit 1
    cmake --build build --target "$@" || exit 1
}
