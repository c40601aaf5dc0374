// What the web games share on the screen. Lengths are in em, of which the stage has 100 across and 56 down.
const stage = document.getElementById("stage");
const between = (least, most) => least + Math.random() * (most - least);
const oneOf = list => list[Math.floor(between(0, list.length))];
const shuffled = list => list.map(one => [Math.random(), one]).sort(([a], [b]) => a - b).map(([, one]) => one);

// An element with this class, and with a picture as its background.
function add(parent, className, picture) {
    const made = parent.appendChild(document.createElement("div"));
    made.className = className;
    if (picture) made.style.backgroundImage = `url(${picture}.svg)`;
    return made;
}

function place(element, x, y) {
    Object.assign(element.style, {left: x + "em", top: y + "em"});
    return element;
}

function middleOf(element) {
    const box = element.getBoundingClientRect(), all = stage.getBoundingClientRect(), em = all.width / 100;
    return [(box.x + box.width / 2 - all.x) / em, (box.y + box.height / 2 - all.y) / em];
}

const springy = "cubic-bezier(.3, 1.7, .6, 1)";
const popIn = element => element.animate({transform: ["scale(0)", "scale(1)"]}, {duration: 450, easing: springy}).finished;
const bounce = element => element.animate({transform: ["scale(1)", "scale(1.25)", "scale(1)"]}, 350).finished;
const shake = element => element.animate({transform: [0, -16, 14, -10, 6, 0].map(turn => `rotate(${turn}deg)`)}, 500).finished;

// The mascot, with its feet at this place. Its drawing lies in two layers that move as they are: painting it anew for every frame
// is slow. Opened as a plain file, the page may not read the drawing: then it stands still.
function addMascot(x, y) {
    const mascot = place(add(stage, "mascot", "gravik"), x, y);
    const [lower, upper] = ["lower", "upper"].map(half => add(mascot, half));
    let pose = null;
    async function strike(eyes, mouth, arms, seconds) {
        const mine = pose = {};
        const show = (id, drawing) => upper.querySelector(id)?.setAttribute("href", drawing);
        const turn = (id, way) => upper.querySelector(id)?.setAttribute("transform", way);
        const hold = (eyes, mouth, arms) => {
            show("#eyes", "#eyes-" + eyes);
            show("#look", eyes === "open" ? "#pupils" : "");
            show("#mouth", "#mouth-" + mouth);
            turn("#arm-left", `translate(144 282) rotate(${arms})`);
            turn("#arm-right", `translate(256 282) rotate(${-arms})`);
        };
        hold(eyes, mouth, arms);
        await app.wait(seconds);
        if (mine !== pose) return;
        hold("open", "smile", 30);
        pose = null;
    }
    async function live() {
        const drawing = await (await fetch("gravik.svg")).text();
        lower.innerHTML = upper.innerHTML = drawing;
        mascot.style.backgroundImage = "none";
        for (; ; await app.wait(between(2, 5))) if (!pose) strike("closed", "smile", 30, 0.12);
    }
    function cheer() {
        const hop = ["none", "translateY(.6em) scale(1.06, .92)", "translateY(-5em)", "translateY(.4em) scale(1.05, .94)", "none"];
        mascot.animate({transform: hop}, {duration: 650, easing: "ease-out"});
        strike("happy", "a", 130, 1);
    }
    function refuse() {
        mascot.animate({transform: [0, -4, 4, -4, 4, 0].map(turn => `rotate(${turn}deg)`)}, 600);
        strike("open", "sad", 50, 0.9);
    }
    live().catch(() => {});
    mascot.onpointerdown = cheer;
    return {element: mascot, cheer, refuse, blow: () => strike("closed", "o", 60, 0.5)};
}

// Shows, in a bubble over this place, what somebody wants.
function addThought(x, y, picture) {
    const thought = place(add(stage, "thought"), x, y);
    add(thought, "wish", picture);
    popIn(thought);
    return thought;
}

function burst(x, y, colours, count = 10, reach = 11) {
    for (let i = 0; i < count; i++) {
        const dot = place(add(stage, "dot"), x, y), turn = (i + Math.random()) / count * 2 * Math.PI, far = reach * between(0.6, 1);
        dot.style.background = oneOf(colours);
        const end = `translate(${Math.cos(turn) * far}em, ${Math.sin(turn) * far}em) scale(0)`;
        dot.animate({transform: ["scale(1.6)", end]}, {duration: 700, easing: "ease-out"}).onfinish = () => dot.remove();
    }
}

async function celebrate() {
    app.playAppSound("fx_congratulate_screen_1");
    for (let i = 0; i < 7; i++) {
        burst(between(15, 85), between(10, 35), ["#FFD047", "#F0694F", "#1FB5B0", "#7ED04E"], 14, 18);
        await app.wait(0.35);
    }
}

// After a while without a touch, the hand points at what `next` gives.
function offerHints(next) {
    const hand = add(document.body, "hand", "hint-hand");
    let quietSince = 0;
    addEventListener("pointerdown", () => {
        quietSince = 0;
        hand.remove();
    }, true);
    hand.remove();
    (async () => {
        for (; ; await app.wait(1)) {
            const target = ++quietSince > 5 && next();
            if (!target) hand.remove();
            else if (hand.parentNode !== target) target.append(hand);
        }
    })();
}
