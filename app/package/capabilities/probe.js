// Tells the app, in one message, which of the things that web games use are missing here.
const canvasHas = kind => document.createElement("canvas").getContext(kind);
const plays = type => document.createElement("video").canPlayType(type);
const checks = {
    webgl: () => canvasHas("webgl"),
    webgl2: () => canvasHas("webgl2"),
    webassembly: () => window.WebAssembly,
    webaudio: () => window.AudioContext,
    workers: () => window.Worker,
    fetch: () => window.fetch,
    pointerevents: () => window.PointerEvent,
    animations: () => Element.prototype.animate,
    cssgrid: () => CSS.supports("display", "grid"),
    mp4: () => plays("video/mp4"),
    webm: () => plays("video/webm"),
};

function works(name) {
    try {
        return Boolean(checks[name]());
    } catch {
        return false;
    }
}

const unsupported = Object.keys(checks).filter(name => !works(name));
CindralOutgoing(JSON.stringify({message: "capabilities", unsupported, userAgent: navigator.userAgent}));
