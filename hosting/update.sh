# Combines an update with what the host has changed. Sourced by hosting/install; expects `set -euo pipefail`.

stop() { echo "$1" >&2 && exit 1; }

# Temporary folders, which go however an update ends.
leftovers=()
trap 'rm -rf "${leftovers[@]}"' EXIT

# replace NEW OWN: replaces the file OWN in one step or, on a full disk, not at all.
replace() {
    cp "$1" "$2.new" || { rm -f "$2.new" && stop "$2 can't be written. Nothing is lost: try again when it can."; }
    mv "$2.new" "$2"
}

# update NEW OWN GIVEN: turns the host's OWN file, which was once GIVEN, into the NEW one, and keeps what the host has changed in it.
update() {
    local new=$1 own=$2 given=$3 status=0 lines file
    mkdir -p "$(dirname "$own")" "$(dirname "$given")"
    if [ ! -e "$own" ] || cmp -s "$own" "$given"; then
        replace "$new" "$own"
    else
        [ -e "$given" ] || : >"$given"
        if [[ $own = *.json ]]; then
            "${BASH_SOURCE[0]%/*}/merge" "$own" "$given" "$new" >"$own.merged" || status=$?
        else
            # A line that never changes is put between any two lines, so that changes in neighbouring lines don't conflict.
            lines=$(mktemp -d)
            for file in own given new; do sed 's/$/\n\x01/' "${!file}" >"$lines/$file"; done
            (cd "$lines" && git merge-file -q -p --ours own given new) | sed '/^\x01$/d' >"$own.merged" || status=2
            [ $status != 0 ] || (cd "$lines" && git merge-file -q -p own given new) >/dev/null || status=1
            rm -r "$lines"
        fi
        [ $status -le 1 ] || { rm -f "$own.merged" && stop "$own can't be updated. Nothing is lost: try again when it can."; }
        [ $status = 0 ] || echo "Where both you and the new version have changed $own, yours is kept: diff $own $given"
        mv "$own.merged" "$own"
    fi
    replace "$new" "$given"
}

# update_content SERVER BUILT OWN GIVEN DATA: does the same for an edition's rules, prices and texts, for all or none of them. The new
# SERVER must start with them and with the settings in DATA, and be able to read its players' database. Otherwise the old server goes
# on as before.
update_content() {
    local server=$1 built=$2 own=$3 given=$4 data=$5 next file folder trial told gone=()
    mkdir -p "$(dirname "$own")" "$(dirname "$given")"
    next=$(dirname "$own")/next
    leftovers+=("$next")
    rm -rf "$next"
    mkdir -p "$next"/{own,given,data}
    for folder in own given; do
        [ ! -e "${!folder}" ] || cp -a "${!folder}/." "$next/$folder" 2>/dev/null ||
            stop "There is no space left in $(dirname "$own"). Nothing was replaced: free some, and install again."
    done
    while read -r file; do
        update "$built/$file" "$next/own/$file" "$next/given/$file" | sed "s:$next/own:$own:g; s:$next/given:$given:g"
    done < <(cd "$built" && find catalogues texts -type f 2>/dev/null)

    # Removes files that the new version doesn't have any more, except for what the host has changed in them.
    while read -r file; do
        [ ! -e "$built/$file" ] || continue
        if [[ $file = *.json ]]; then echo "{}"; fi >"$next/nothing"
        told=$(update "$next/nothing" "$next/own/$file" "$next/given/$file")
        [ -z "$told" ] || echo "The new version has no $own/${file#./} any more. What you have changed in it is kept, and still counts."
        if cmp -s "$next/own/$file" "$next/nothing"; then rm "$next/own/$file" && gone+=("$own/$file"); fi
        rm "$next/given/$file" && gone+=("$given/$file")
    done < <(cd "$next/given" && find . -type f)

    for file in "$data"/{settings,services}.json; do
        if [ -e "$file" ]; then cp "$file" "$next/data"; fi
    done
    if [ -e "$data/players.db" ]; then  # only its tables, without the players
        sqlite3 "$data/players.db" ".schema --nosys" "SELECT 'PRAGMA user_version = ' || user_version || ';' FROM pragma_user_version" |
            sqlite3 "$next/data/players.db" || true
    fi
    : >"$next/log"  # grep may look before the server has created it
    # It survives when the host's connection is lost, and mustn't keep hosting/install's lock then.
    "$server" --port 0 --data "$next/data" --content "$next/own" >>"$next/log" 2>&1 9<&- &
    trial=$!
    until grep -q " ready at " "$next/log"; do
        kill -0 $trial 2>/dev/null || stop "The new version doesn't start with your changes, so nothing was replaced.
It has read your files with all that is new in them, and says:
$(sed "s:$next/own:$own:g; s:$next/data:$data:g" "$next/log")
Correct that, and install again. You may also delete a file in $own, but no other: then you get the new one."
        sleep 0.1
    done
    kill $trial
    wait $trial || true

    # Moves file by file: whatever interrupts this, each file is complete. Those that were given come last, so that installing again
    # finishes it.
    for folder in own given; do
        while read -r file; do
            mkdir -p "$(dirname "${!folder}/$file")"
            mv "$next/$folder/$file" "${!folder}/$file"
        done < <(cd "$next/$folder" && find . -type f)
    done
    rm -rf "${gone[@]}" "$next"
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
