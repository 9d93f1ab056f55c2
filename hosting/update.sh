# Parts of hosting/install, which expect `set -euo pipefail`.

stop() { echo "$1" >&2 && exit 1; }

# Temporary files, which go however an installation ends.
leftovers=()
trap 'rm -rf "${leftovers[@]}"' EXIT

# replace NEW OLD: replaces the file OLD in one step or, on a full disk, not at all.
replace() {
    cp "$1" "$2.new" || { rm -f "$2.new" && stop "$2 can't be written. Nothing is lost: try again when it can."; }
    mv "$2.new" "$2"
}

# signing_key FILE...: prints the first one that is in these files.
signing_key() {
    sed -n 's/.*"signingKey": *"\([^"]*\)".*/\1/p' "$@" 2>/dev/null | head -n 1 || true
}
