# Starts and stops the servers of one edition on the loopback address, for ./play and for the rounds. A script that sources this sets
#     edition    its name
#     build      the build folder
#     content    the edition's packed content, which the game server reads
#     data       where the servers keep their data and logs, and where the game's settings.json is written
#     address    if set, where the game and room servers listen, for others in the network
# BUNDLE_HOST, if set, is the address from which the game downloads its bundles, or "standin" for the stand-in server's. ATTRIBUTION_KEY, if
# set, replaces the game's key for the attribution service. The stand-in takes any.
declare -A server_pid server_port

# start_server NAME ARGUMENT...: sets `ready` to the line that gives the server's address. A server that is started again keeps its port.
start_server() {
    local name=$1 log=$data/$1.log
    echo >"$log"  # if the disk is full, this fails and says so; without a log, nobody would learn why nothing starts
    "$build/bin/$name" --port "${server_port[$name]:-0}" "${@:2}" >>"$log" 2>&1 &
    server_pid[$name]=$!
    until ready=$(grep -m 1 " ready at " "$log"); do
        kill -0 $! 2>/dev/null || { cat "$log"; echo "The $name didn't start."; exit 1; }
        sleep 0.02
    done
    server_port[$name]=$(sed -E 's/.* ready at [^ ]*:([0-9]+).*/\1/' <<<"$ready")
}

# stop_server NAME [SIGNAL]: returns the server's exit status.
stop_server() {
    local pid=${server_pid[$1]}
    unset "server_pid[$1]"
    # A round may have frozen the server. It is woken first, because a later CONT could cancel the stop that the leak check waits
    # for at exit.
    [ "${2:-}" = KILL ] || kill -CONT "$pid" 2>/dev/null || true
    kill "-${2:-TERM}" "$pid" 2>/dev/null || true
    wait "$pid"
}

# Those that start afterwards get new ports, because somebody else may have taken the old ones meanwhile.
stop_servers() {
    for name in "${!server_pid[@]}"; do stop_server "$name" || true; done
    server_port=()
}

start_roomserver() {
    start_server roomserver --data "$data/roomserver" --address "${address:-127.0.0.1}"
    read -r _ _ _ room_address _ room_key <<<"$ready"
}

# Starts the outside hosts, and tells the game server about them. Networks.cpp has the groups.
start_standinserver() {
    start_server standinserver --data "$data/standinserver" --content "$content"
    hosts_address=${ready##* }
    local portraits="$hosts_address/pictures/{uid}.png"
    mkdir -p "$data/gameserver"
    cat >"$data/gameserver/services.json" <<END
{"verifier": "$hosts_address", "market": "market://details?id=com.bravik.$edition", "uploadHosts": ["$hosts_address"],
 "avatars": {"fb": "$portraits", "vk": "$portraits", "ok": "$portraits", "mailru": "$portraits"},
 "groups": {"fb": "9001", "vk": "9002", "ok": "9003"}, "vkImages": {"levels": [$(seq -s , -f '"level%g"' 50)]},
 "push": {"appCode": "$edition", "gcmId": "9004"}}
END
}

start_gameserver() {
    start_server gameserver --data "$data/gameserver" --content "$content" --address "${address:-}"
    game_address=${ready##* }
}

start_servers() {
    start_roomserver
    start_standinserver
    start_gameserver

    local bundle_host=${BUNDLE_HOST:-}
    [ "$bundle_host" != standin ] || bundle_host=$hosts_address/bundles
    signing_key=$(sed -n 's/.*"signingKey": *"\([^"]*\)".*/\1/p' "$data/gameserver/settings.json")
    (umask 077; cat >"$data/settings.json" <<END
{"signingKey": "$signing_key",
 "regions": [{"region": "Europe", "gameServer": "$game_address", "roomServer": "$room_address", "roomKey": "$room_key"}],
 "services": {"store": "$hosts_address", "collector": "$hosts_address", "networks": "$hosts_address",
              "vkApi": "$hosts_address/vkontakte", "vkSite": "$hosts_address/site/vk", "okSite": "$hosts_address/site/ok",
              "facebookGraph": "$hosts_address/facebook", "facebookSite": "$hosts_address/site/fb",
              "facebookApps": "$hosts_address/site/fb/apps", "mailApps": "$hosts_address/site/mail/apps/",
              "push": "$hosts_address", "attributionKey": "${ATTRIBUTION_KEY:-zKRWPQmVTSabNHc4defgLM}"},
 "bundleHost": "$bundle_host", "links": "links.json"}
END
    )
}
