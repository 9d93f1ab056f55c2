# The battle tutorial of the round's edition, for the scripts of rounds.

# battle_lessons [touch]: prints script lines that do what each lesson asks, by keyboard or, for a game with --touch, by finger. They begin
# anywhere before the greeting and end with the tap that leads back to the hangar.
battle_lessons() {
    local by=${1:-keys}
    lesson greetings
    case $edition in
        halvren | kestrane) flight_lessons && missile_lesson ;;
        orvalis) flight_lessons && lesson fire "$(fire 5)" ;;
        morkane) helicopter_lessons ;;
        *) tank_lessons ;;
    esac
    lesson killEnemies "+0 destroy all within 240"
    lesson reminder "+0 tap btnEnd"
}

# play_lessons [touch]: after new_player, plays all lessons, until the player is asked for a name.
play_lessons() {
    play "by-${1:-keys}" --offline --fast --seed 1 ${1:+--touch} <<END
$(battle_lessons "$@")
+0 expect page EnterName within 120
END
}

# lesson NAME LINE...: prints the lines, which are played when the tutor has given the lesson. PICTURES=1 takes a picture first, and
# PROOFREAD=1 checks the texts.
lesson() {
    printf '%s\n' "+0 expect lesson $1 within 120" ${PICTURES:+"+0.7 picture lesson-$1.png"} ${PROOFREAD:+"+0.7 proofread"} "${@:2}"
}

# either KEYS TOUCH: prints a line that does one or the other.
either() {
    if [ "${by:-}" = touch ]; then echo "+0.1 $2"; else echo "+0.1 $1"; fi
}

fire() {
    either "hold Space $1" "touch FireButton $1"
}

tank_lessons() {
    lesson move "$(either "hold W 8" "drag LeftJoystick/Ground to 205 400 hold 8")"
    lesson turret "$(either "hold E 3" "drag 1000 600 to 1500 600 in 1 hold 2")"
    lesson pickUpBonus "+0 visit any 0"
    lesson fire "$(fire 0.1)" "+0 expect reloading" "+0 expect loaded" "$(fire 0.1)"
}

flight_lessons() {
    lesson move "$(either "hold Right 6" "drag LeftJoystick/Ground to 400 205 hold 6")"
    lesson throttle "$(either "hold W 2" "touch btnHigher 2")"
    lesson pickUpBonus "+0 visit any 0"
}

# Keys still steer here, fingers don't. The script turns away from the target, and the game must put the player behind it again.
missile_lesson() {
    lesson fire "$(either "hold Left 3" "expect bots 1")" "$(fire 15)"
}

helicopter_lessons() {
    lesson move "$(either "hold Up 6" "drag LeftJoystick/Ground to 205 400 hold 6")"
    lesson upDown "$(either "hold W 4" "touch btnHigher 4")"
    lesson pickUpBonus "+0 visit any 0"
    lesson fire "$(fire 5)"
    lesson useDefense "$(either "press Return" "touch FlareButton 0.1")"
}
