# What players report of a battle that they share, with `report PLAYER.states` in their scripts.

# state PLAYER FIELD
state() {
    local line
    line=$(tail -n 1 "$1.states") && line=${line#*"$2"=} && echo "${line%% *}"
}

is() { [ "$(state "$1" "$2")" = "$3" ]; }
is_in_room() { is "$1" place battle && is "$1" room "$2"; }

# all_are_in ROOM PLAYER...
all_are_in() {
    local name
    for name in "${@:2}"; do is_in_room "$name" "$1" || return 1; done
}

# In each room, all see the same table, with a row for each of them and no other, and the same bots, and there is one master.
all_agree() {
    tail -qn 1 ./*.states | awk '$1 == "place=battle" { ++count[$2]; masters[$2] += $3 == "master=1"; wrong += $2 in table && table[$2] bots[$2] != $6 $8
            table[$2] = $6; bots[$2] = $8 }
        END { for (room in count) wrong += masters[room] != 1 || gsub(/,/, "", table[room]) != count[room]; exit wrong > 0 }'
}

# teams_agree PLAYER...: all of them see the same points for both teams.
teams_agree() {
    local name
    [ "$(for name; do state "$name" teams; done | sort -u | wc -l)" = 1 ]
}

# The same for a battle that goes on, where some news is always on its way. Each player has seen each row as its owner has it, and a bot's
# as the master has it, but not all of them at the same time. `behind.txt` lists the rows that somebody hasn't seen yet.
all_keep_up() {
    touch kept-up.txt
    tail -qn 1 ./*.states | awk '
        BEGIN { printf "" >"behind.txt" }
        FILENAME == "kept-up.txt" { kept[$0]; next }
        $1 == "place=battle" {
            player = substr($5, 5); room[player] = $2; ++players[$2]
            if ($3 == "master=1") { ++masters[$2]; master[$2] = player }
            count = split(substr($6, 7) substr($8, 6), rows, ",") - 1
            for (i = 1; i <= count; ++i) {
                id = rows[i]; sub(/:.*/, "", id)
                row[player, id] = rows[i]
                ++size[player, id < 0]
            }
        }
        END {
            for (name in players) wrong += masters[name] != 1
            for (player in room) wrong += size[player, 0] != players[room[player]] || size[player, 1] != size[master[room[player]], 1]
            for (key in row) {
                split(key, seen, SUBSEP); owner = seen[2] < 0 ? master[room[seen[1]]] : seen[2]
                pair = room[seen[1]] " " seen[1] " " seen[2]
                if (row[owner, seen[2]] == row[key] && !(pair in kept)) { kept[pair]; print pair >>"kept-up.txt" }
                if (!(pair in kept)) { ++wrong; print seen[1] " sees " row[key] ", and it is " row[owner, seen[2]] >"behind.txt" }
            }
            exit wrong > 0
        }' kept-up.txt - && rm kept-up.txt
}

# teams_keep_up PLAYER...: the same for the teams' points, which all have seen as the first player has them.
declare -A has_teams
teams_keep_up() {
    local name
    for name; do ! is "$name" teams "$(state "$1" teams)" || has_teams[$name]=1; done
    for name; do [ -n "${has_teams[$name]:-}" ] || return 1; done
    has_teams=()
}
