# The battle tutorial of the round's edition, for the scripts of rounds.

# battle_lessons [touch]: script lines that do what each lesson asks, by keyboard or, for a game with --touch, by finger. They
# begin anywhere before the greeting and end with the tap that leads back to the hangar.
battle_lessons() {
    local by=${1:-keys} kind=tank
    lesson greetings
    "${kind}_lessons_by_$by"
    lesson reminder
    echo "+0 tap btnEnd"
}

# lesson NAME LINE...: when the tutor has given it, a picture is taken and the lines are played.
lesson() {
    printf '%s\n' "+0 expect lesson $1 within 120" "+0.7 picture lesson-$1.png" "${@:2}"
}

bonus_lesson() {
    lesson pickUpBonus "+0 visit any 0"
}

kill_lesson() {
    lesson killEnemies "+0 destroy all within 240"
}

tank_lessons_by_keys() {
    lesson move "+0 hold W 8"
    lesson turret "+0 hold E 3"
    bonus_lesson
    lesson fire "+0 press Space" "+0 expect reloading" "+0 expect loaded" "+0.1 press Space"
    kill_lesson
}

tank_lessons_by_touch() {
    lesson move "+0 drag LeftJoystick/Ground to 205 400 hold 8"
    lesson turret "+0 drag 1000 600 to 1500 600 in 1 hold 2"
    bonus_lesson
    lesson fire "+0 touch FireButton 0.1" "+0 expect reloading" "+0 expect loaded" "+0.1 touch FireButton 0.1"
    kill_lesson
}
