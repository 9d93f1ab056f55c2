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

# check_players FILE SETTINGS: checks the file that players' games will read, if the host has it yet, against the game server's settings.
check_players() {
    local keys unknown complete wrong
    [ -e "$1" ] || return 0
    # json_each also accepts what no game can read, such as a comma at the end of a list.
    [ "$(sqlite3 :memory: "SELECT json_valid(CAST(readfile('$1') AS TEXT))")" = 1 ] || stop "$1: malformed JSON"
    keys=$(sqlite3 :memory: "SELECT key FROM json_each(CAST(readfile('$1') AS TEXT))")
    unknown=$(grep -vxE 'signingKey|regions|bundleHost|links|services' <<<"$keys" | paste -sd' ') || true
    [ -z "$unknown" ] || echo "$1: no game knows $unknown"
    complete=$(sqlite3 :memory: "SELECT min((value ->> 'region') || (value ->> 'gameServer') || (value ->> 'roomServer') ||
        (value ->> 'roomKey') IS NOT NULL) FROM json_each(CAST(readfile('$1') AS TEXT), '$.regions')" 2>/dev/null) || true
    [ "$complete" = 1 ] || stop "$1: each of the regions must have region, gameServer, roomServer and roomKey"
    wrong=$(sqlite3 :memory: "SELECT fullkey FROM json_tree(CAST(readfile('$1') AS TEXT)) WHERE CASE
        WHEN key = 'roomServer' THEN value NOT GLOB '?*:[0-9]*' WHEN key = 'roomKey' THEN length(value) != 64
        WHEN key IN ('gameServer', 'bundleHost') OR path = '$.links' THEN value NOT GLOB 'http*://?*' END" | paste -sd' ')
    [ -z "$wrong" ] || stop "$1: mend $wrong. An address begins with https://, a roomServer ends with :5055, a roomKey has 64 digits"
    [ ! -e "$2" ] || [ "$(signing_key "$1")" = "$(signing_key "$2")" ] || stop "$1 has another signingKey than $2: no game would get an answer"
}
