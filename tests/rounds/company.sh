# What players report of a battle that they share, with `report PLAYER.states` in their scripts.

# state PLAYER FIELD
state() {
    local line
    line=$(tail -n 1 "$1.states") && line=${line#*"$2"=} && echo "${line%% *}"
}

is() { [ "$(state "$1" "$2")" = "$3" ]; }
has() { [ "$(state "$1" "$2" | tr -cd , | wc -c)" -ge "$3" ]; }  # at least so many rows: has anna bots 3
is_in_room() { is "$1" place battle && is "$1" room "$2"; }

# all_are_in ROOM PLAYER...
all_are_in() {
    local name
    for name in "${@:2}"; do is_in_room "$name" "$1" || return 1; done
}

# fight_together PLAYER...: they are in one battle, in teams that differ by one of them at most.
fight_together() {
    local name teams=(0 0)
    all_are_in "$(state "$1" room)" "$@" || return
    for name; do ((++teams[$(state "$name" team)])); done
    echo "${teams[0]} against ${teams[1]}"
    ((teams[0] - teams[1] <= 1 && teams[1] - teams[0] <= 1))
}

# All players keep up with the battle that they share: see tools/KeepUp.cpp.
all_keep_up() { "$build/bin/keep_up"; }

# In a battle where nothing happens, all players see the same at the same moment. So behind.txt, which remembers what they still have to
# see, is deleted first.
all_agree() { rm -f behind.txt && all_keep_up; }
