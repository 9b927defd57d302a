# What ./run and ./test share. Expects `root`, the project's folder.

say() {
    echo "vebo: $*" >&2
}

# The packages listed in these sections of packages.txt.
packages() {
    local section
    for section; do
        sed -n "/^\[$section\]/,/^\[/ s/^\([a-z0-9][^ ]*\).*/\1/p" "$root/scripts/packages.txt"
    done | sort -u
}

# Installs what is missing of these sections.
install_packages() {
    local wanted missing sudo= log=$root/build/packages.log
    wanted=$(packages "$@")
    missing=$(grep -vxFf <(dpkg-query -Wf '${db:Status-Status} ${Package}\n' $wanted 2>/dev/null |
        sed -n 's/^installed //p') <<<"$wanted") || return 0

    [ "$(id -u)" = 0 ] || sudo=sudo
    say "installing missing packages, which may take some minutes (details: $log)"
    mkdir -p "$root/build"
    # One command, so that sudo asks for the password once.
    $sudo sh -c "apt-get update
        DEBIAN_FRONTEND=noninteractive apt-get -o DPkg::Lock::Timeout=600 \
            install -y --no-install-recommends $(echo $missing)" </dev/null &>"$log" && return
    say "that failed ($(tail -n1 "$log")). Please do it yourself:" \
        "su - -c 'apt-get install -y $(echo $missing)'"
    exit 1
}

# build PRESET [TARGETS…]: silent when there is nothing to do.
build() {
    local folder=$root/build/$1
    [ "$folder/build.ninja" -nt "$root/CMakePresets.json" ] ||
        (cd "$root" && cmake --preset "$1") >&2 || exit
    ninja -C "$folder" -n "${@:2}" 2>/dev/null | grep -q 'no work to do' ||
        ninja -C "$folder" "${@:2}" >&2 || exit
}
