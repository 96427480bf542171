# Sourced by check, play and bench: installs what is missing and builds. Errors say what to do.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."
mkdir -p build
export GLIBC_TUNABLES=${GLIBC_TUNABLES:-glibc.malloc.hugetlb=1}  # large pages: frames that read much take half the time

fail() { printf '%s\n' "$*" >&2; exit 1; }

install_packages() {
    command -v dpkg-query >/dev/null || fail "This needs Debian 12, or install by hand what tools/packages.txt lists."
    local missing=() package
    for package in $(cat tools/packages.txt); do
        dpkg-query -W -f='${db:Status-Abbrev}' "$package" 2>/dev/null | grep -q '^ii' || missing+=("$package")
    done
    [ ${#missing[@]} = 0 ] && return
    echo "Installing: ${missing[*]}"
    local as=""
    if [ "$(id -u)" != 0 ]; then
        command -v sudo >/dev/null || fail "Please install these packages as root: ${missing[*]}"
        as=sudo
    fi
    if ! { $as apt-get update -qq &&
           $as env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}"; } \
         >build/install.log 2>&1; then
        tail -n 5 build/install.log >&2
        fail "The packages could not be installed; build/install.log says why."
    fi
}

# build PRESET [TARGET...]
build() {
    local preset=$1
    shift
    install_packages
    cmake --preset "$preset" >"build/configure-$preset.log" 2>&1 ||
        { tail -n 15 "build/configure-$preset.log" >&2; fail "The build could not be set up: build/configure-$preset.log"; }
    echo "Building (the first time takes some minutes)"
    if ! ninja -C "build/$preset" "$@" >"build/build-$preset.log" 2>&1; then
        grep -m 10 -E 'error|undefined reference|No space|Killed' "build/build-$preset.log" >&2 || tail -n 10 "build/build-$preset.log" >&2
        fail "The build failed; the whole output is in build/build-$preset.log"
    fi
}
