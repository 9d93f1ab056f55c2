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

# All players keep up with the battle that they share: see tools/KeepUp.cpp.
all_keep_up() { "$build/bin/keep_up"; }

# In a battle where nothing happens, all players see the same table at the same moment. So kept-up.txt, which remembers what they saw
# before, is deleted first.
all_agree() { rm -f kept-up.txt && all_keep_up; }
