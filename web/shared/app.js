// A web game's end of the protocol (see docs/web.md). In a plain browser the game runs too, without sound and memory.
const app = (() => {
    const inApp = Boolean(window.CindralOutgoing);
    const waiting = new Map();
    const send = (m, fields) => inApp && CindralOutgoing(JSON.stringify({m, ...fields}));
    const post = (route, body) => fetch("/msg" + route, {method: "POST", body: JSON.stringify(body)});
    let language = "en", speaking = Promise.resolve(), paused = false, stopped = [];

    // Resolves with the next message of that id.
    function ask(question, answer) {
        return new Promise(resolve => {
            waiting.set(answer, resolve);
            inApp ? send(question) : resolve({});
        });
    }

    // The app lets all sounds wait meanwhile.
    function setPaused(now) {
        if (now === paused) return;
        paused = now;
        if (paused) stopped = document.getAnimations().filter(one => one.playState === "running");
        for (const one of stopped) paused ? one.pause() : one.play();
    }

    window.CindralIncoming = json => {
        const message = JSON.parse(json);
        if (message.m === "game.u.pause") setPaused(!message.active);
        waiting.get(message.m)?.(message);
        waiting.delete(message.m);
    };
    addEventListener("error", event => send("system.w.log", {type: "error", text: event.message}));
    addEventListener("unhandledrejection", event => send("system.w.log", {type: "error", text: String(event.reason)}));

    function read(text) {
        try {
            return JSON.parse(text);
        } catch {
            return {};
        }
    }

    return {
        // Shakes hands, and gives the saved progress laid over this one. The game's tune plays from now on, if the parent has left
        // music on: like all files it goes to the effects' channel, which does not know of that.
        async start(firstProgress) {
            const {displayLanguage, soundSettings} = await ask("lc.w.js_ready", "lc.u.initialize");
            language = displayLanguage ?? language;
            await ask("lc.w.initialized", "lc.u.set_visible");
            const musical = soundSettings?.MusicLevel > 0.001; // a slider at its end still gives a ten-thousandth
            if (musical) post("/system/play-file-sound", {path: "sounds/music.ogg", loop: true});
            return {...firstProgress, ...read((await ask("game.w.load_progress", "game.u.loaded_progress")).progress)};
        },
        save: progress => send("game.w.save_progress", {progress: JSON.stringify(progress)}),
        report: (eventName, data) => send("analytics.w.send_event", {eventName, data}),
        win: () => inApp ? send("game.w.game_end", {isWin: true}) : location.reload(),
        // One of the app's own sounds, and one of the game's folder.
        playAppSound: soundId => send("system.w.play_sound", {soundId}),
        play: name => inApp && post("/system/play-file-sound", {path: `sounds/${name}.ogg`}),
        // A line of the game's folder. It cuts the one before short.
        say(name) {
            const path = `voice/${language}/${name}.ogg`;
            if (inApp) speaking = speaking.then(async before => {
                if (before) await post("/system/stop-file-sound", {path: before});
                await post("/system/play-file-sound", {path});
                return path;
            }).catch(() => null);
        },
        // Time that stands still during a pause, as all animations do.
        async wait(seconds) {
            await document.body.animate([], seconds * 1000).finished;
            while (paused) await new Promise(later => setTimeout(later, 200));
        },
    };
})();
