// Each route with an example of its body. Those without one are asked by GET.
const inAMinute = () => Date.now() + 60000 - new Date().getTimezoneOffset() * 60000 + 62135596800000;
const examples = () => ({
    "/app/status": null,
    "/app/statistic/responses": null,
    "/app/rotate": {orientation: innerWidth > innerHeight ? "Portrait" : "Landscape"},
    "/app-share-text": {title: "Look!", text: "We have grown a whole garden today."},
    "/apply-remote-config": null,
    "/showConsole": null,
    "/scheduleNotification": {title: "Gravik", body: "A minute has passed.", ticksToNotification: inAMinute()},
    "/onboarding/save_finish": null,
    "/open_mirosk_messenger": {query_context: "context=routes"},
    "/player_prefs/save": {key: "example", value: "Привет"},
    "/player_prefs/load": {key: "example"},
    "/player_prefs_int/load": {key: "example"},
    "/system/play-file-sound": {path: "round.ogg", loop: true},
    "/system/stop-file-sound": {path: "round.ogg"},
    "/system/open-url-ext": {url: "http://127.0.0.1:8470/connection"},
    "/system/open-url-with-restart": {url: "http://127.0.0.1:8470/connection"},
    "/system/close-keyboard": null,
    "/system/add_icon_home_screen/": {
        iconUrl: "games-storage://garden/1.0.0/tile.svg", label: "Garden",
        payload: "run_game=" + encodeURIComponent(JSON.stringify({m: "catalog.w.launch_game", gameId: "garden"}))},
    "/system/try-remove-file": {url: "/cache/games-storage/garden/1.0.0/tile.svg"},
    "/analytic/sendEvent": {eventName: "Example", eventParams: {number: 1}},
    "/analytic/LogCheckpoint": {label: "Example"},
    "/analytic/setUserProperty": {propertyName: "example", propertyParams: true},
    "/analytic/setUserProperties": {properties: {first: 1, second: "two"}},
    "/meta/counter": null,
    "/meta/get-info": null,
    "/meta/available-gift": null,
    "/meta/game-launched": {game: "garden"},
    "/meta/take-gift": null,
    "/meta/cheat-unlock-gift": null,
    "/meta/cheat-unlock-all-gifts": null,
    "/meta/cheat-clear-progress": null,
    "/game/difficulty/all": null,
    "/game/difficulty/default": null,
    "/game/difficulty/set": {game_id: "memory", difficulty: 2},
    "/game/difficulty/get": {game_id: "memory"},
    "/user/child": {name: "Ann"},
    "/user/child/edit": {name: "Ann", gender: "female", birthDate: 1640995200000},
    "/user/accept-terms-of-use": null,
    "/user/childs/all": null,
    "/user/me": null,
    "/user/update-email": null,
    "/user/accessShare/add": null,
    "/user/accessShare/remove": null,
    "/restore-password": null,
    "/tessam/collect-user-data": null,
    "/mirosk/auth/client": null,
    "/mirosk/auth/autologin": null,
    "/mirosk/auth/server": {},
    "/mirosk/device/all": null,
    "/mirosk/device/detach": null,
    "/mirosk/logout": null,
    "/mirosk/clearAccounts": null,
    "/user/delete": null,
    "/app-restart": null,
    "/app-quit": null,
});
const drastic = ["/mirosk/logout", "/mirosk/clearAccounts", "/user/delete", "/app-restart", "/app-quit"];
const $ = id => document.getElementById(id);

async function call(route, button) {
    const example = examples()[route], body = $("body").value || (example && JSON.stringify(example));
    $("answer").textContent = route + " …";
    const response = await fetch("/msg" + route, body ? {method: "POST", body} : {});
    const text = (await response.text()).replace(/("MiroskToken":")[^"]+/, "$1…");
    $("answer").textContent = `${route} ${body ?? ""}\n${response.status} ${response.statusText}\n${text}`;
    button.className = response.ok ? "good" : "bad";
}

for (const route of Object.keys(examples())) {
    const button = $("buttons").appendChild(document.createElement("button"));
    Object.assign(button, {textContent: route, className: drastic.includes(route) ? "drastic" : "", onclick: () => call(route, button)});
}
app.start({});
