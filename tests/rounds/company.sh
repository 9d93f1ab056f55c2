# What players tell of the battle that they share, by their scripts' `report PLAYER.states`.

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

# All in a room see the same table, with a row for each of them and no other, and the same bots, and have one master.
all_agree() {
    tail -qn 1 ./*.states | awk '$1 == "place=battle" { ++count[$2]; masters[$2] += $3 == "master=1"; wrong += $2 in table && table[$2] bots[$2] != $6 $8
            table[$2] = $6; bots[$2] = $8 }
        END { for (room in count) wrong += masters[room] != 1 || gsub(/,/, "", table[room]) != count[room]; exit wrong > 0 }'
}

# teams_agree PLAYER...: both teams have the same points for all of them.
teams_agree() {
    local name
    [ "$(for name; do state "$name" teams; done | sort -u | wc -l)" = 1 ]
}
