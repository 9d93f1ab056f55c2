# What makes an edition playable, for its round: going into battle, moving, destroying an enemy, dying, coming back and being paid.
# MOVE, before either command, is the script's line that sets the vehicle in motion. AFTER_MOVE may hold further lines.

# A kill pays 1,000 silver, and the limit for a minute is so high that even the shortest battle pays that. Nothing else pays, not even what
# the victim drops, because a pursuer would fly through it. A gun that fires by itself may destroy the enemy twice, which pays 2,000.
pay_only_for_kills() {
    set_catalogue rules silver 0 respawnTime 2
    set_catalogue earnings silverForKill 1000 silverForPlace '[0, 0, 0]' silverChance 0 silverForDamage 0 /earnings/silverPerMinute 1000000
    set_catalogue quests amount 100000
}

into_battle_and_move() {
    cat <<END
+0 tap btnToBattle
+0 expect scene $1 within 120
+0 expect alive within 120
+0.5 ${MOVE:-hold W 3}
+0 expect moved 5
${AFTER_MOVE:-}
END
}

home_and_be_paid() {
    cat <<END
+0.5 press Escape
+0.5 tap btnLeave
+0 expect text Income/Rows ",000" within 120
+0 tap btnResultsOk
+0 expect text Money/Silver ",000"
END
}

# play_edition MAP: plays against bots. Two minutes of a fast run are a second or two for the game server, which pays for the time by its
# own clock, less up to a second, because games report whole seconds. So a shorter battle might bring nothing.
play_edition() {
    pay_only_for_kills
    play anna --offline --fast --seed 1 <<END
0 expect page MainMenu within 120
$(into_battle_and_move "$1")
+0 expect bots 1 within 120
+0 destroy enemy within 120
+0 picture battle.png
+0 get destroyed
+0 expect deaths 1
+1 expect alive within 60
+120 expect alive within 60
$(home_and_be_paid)
END
}

# play_duel MAP: in editions without bots, Anna and Boris destroy each other in a room of the room server, in real time. The catalogue makes
# their guns strong, because neither game believes that the other's are stronger. DAMAGE is what a shot does.
play_duel() {
    pay_only_for_kills
    set_catalogue vehicles damage "${DAMAGE:-5000}"
    play_meanwhile anna <<END
0 expect page MainMenu within 120
$(into_battle_and_move "$1")
+0 signal waiting
+0 expect signal joined within 240
+0 expect players 2
+0 destroy enemy within 120
+0 picture battle.png
+0 expect deaths 1 within 120
+1 expect alive within 60
+0 signal back
$(home_and_be_paid)
END
    play boris <<END
0 expect page MainMenu within 120
+0 expect signal waiting within 240
$(into_battle_and_move "$1")
+0 signal joined
+0 expect deaths 1 within 120
+1 expect alive within 60
+0 destroy enemy within 120
+0 expect signal back within 120
$(home_and_be_paid)
END
}
