# What every command does first: installs missing packages and builds. Sourced, not run.

root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

# Huge pages for large blocks, which only the environment can ask for: a frame that first draws a large picture spends most
# of its time on the faults of small ones.
export GLIBC_TUNABLES=glibc.malloc.hugetlb=1${GLIBC_TUNABLES:+:$GLIBC_TUNABLES}

install_missing_packages() {
    local wanted missing as_root=()
    wanted=$(sed 's/#.*//' "$root/packages.txt" | xargs -n 1 | sort)
    if ! command -v dpkg-query >/dev/null; then
        echo "This is not Debian; going on in the hope that what packages.txt lists is there." >&2
        return
    fi
    missing=$(dpkg-query -W -f '${db:Status-Abbrev}${Package}\n' $wanted 2>/dev/null | sed -n 's/^ii //p' | sort -u |
        comm -13 - <(echo "$wanted") | xargs)
    [ -n "$missing" ] || return 0
    if [ "$(id -u)" != 0 ]; then
        if ! command -v sudo >/dev/null || ! { sudo -n true 2>/dev/null || { [ -t 0 ] && sudo -v; }; }; then
            echo "Packages are missing, and you may not install them. Ask for: apt-get install $missing" >&2
            exit 1
        fi
        as_root=(sudo)
    fi
    echo "Installing $missing" >&2
    "${as_root[@]}" apt-get update -qq >&2
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing >&2
}

# build FLAVOUR TARGET...: the flavours are plain, debug, fast, address and thread. Leaves the build's folder in $built.
build() {
    local flavour=$1
    shift
    built=$root/build/$flavour
    install_missing_packages
    export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
    export CCACHE_DEPEND=1 CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 # so that checkouts share what is compiled
    # A build that was moved or copied with its checkout names the old place everywhere.
    if [ ! -f "$built/build.ninja" ] ||
        ! [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$built/CMakeCache.txt")" -ef "$root" ]; then
        echo "Preparing build/$flavour" >&2
        cmake --fresh -S "$root" -B "$built" -G Ninja -DFLAVOUR="$flavour" --log-level=WARNING >&2
    fi
    echo "Building $*" >&2
    flock "$built/.lock" ninja -C "$built" ${KEEP_GOING:+-k 0} ${JOBS:+-j "$JOBS"} "$@" >&2 # two at once ruin each other's files
}

# build_viewer NAME: builds the smallest program that can open this game (by its folder or an id), exhibit or scene file.
# Leaves its path in $viewer. It is of the plain flavour, unless $flavour names another.
build_viewer() {
    local name=${1%%:*} list exhibits
    if [[ $1 == *.json ]]; then name=$(realpath -m --relative-to "$root/games" "$1" | cut -d / -f 1); fi
    list=$root/games/$name/Games.cpp
    [ -f "$list" ] || list=$(grep -liF -e "{\"$name\"," -e "{\"$1\"," "$root"/games/*/Games.cpp | head -n 1)
    if [ "$name" = developer ]; then
        build "${flavour:-plain}" developer-program
    elif [ -n "$list" ]; then
        name=$(basename "$(dirname "$list")")-viewer
        build "${flavour:-plain}" "$name"
    else
        exhibits="gallery $(cd "$root/tools/programs/gallery/resources/exhibits" && basename -s .json -a -- *.json | xargs)"
        if ! [[ $1 == *.json && -f $1 || " $exhibits " == *" ${1,,} "* ]]; then
            echo "Nothing is called '$1'. There are
  the games     $(cd "$root/games" && dirname -- */Games.cpp | xargs)
  the exhibits  $exhibits
  and developer, or any scene's .json file." >&2
            exit 1
        fi
        name=gallery
        build "${flavour:-plain}" gallery-program
    fi
    viewer=$built/bin/$name
}
