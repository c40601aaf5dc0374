// Five pots. Each plant needs help three times, and then opens a flower, whose colour the voice names. In the first garden a
// touch brings rain; from the second on, a plant thinks of what it needs, and the child calls it from the sky. Then the mascot
// asks for a bouquet, by colour. A garden that is left half grown is found so again.
const colours = ["red", "yellow", "blue", "orange", "pink", "purple", "white"];
const potsAt = [8.5, 23, 37.5, 52, 66.5], inBloom = 3, bouquet = 3;

add(stage, "blades", "blades");
add(stage, "near", "near");
const mascot = addMascot(90.5, 53);

// Who helps from the sky: what a plant thinks of when it needs them, where they wait, and what they do over the plant.
const helpers = {
    rain: {wish: "drop", picture: "cloud", home: 47, act: rainOn},
    sun: {wish: "sun", picture: "sun", home: 87, act: shineOn},
    butterfly: {wish: "butterfly", picture: "butterfly", home: 24, act: flutterOver},
};

function callHelper(name) {
    const helper = helpers[name];
    helper.element = add(stage, "helper " + name);
    add(helper.element, "figure", helper.picture);
    helper.element.style.left = helper.home + "em";
    helper.element.onpointerdown = () => bounce(helper.element);
    popIn(helper.element);
}

// Over the plant, but clear of the back button: from there the help comes down aslant.
async function sendHelper(name, x) {
    const {element, act} = helpers[name], over = Math.max(x, 19);
    element.style.left = over + "em";
    await app.wait(0.3);
    await act(over, x - over);
}

const showers = {}; // by their place; new ones for each rain would hold up an old computer

async function rainOn(x, aside) {
    app.play("rain");
    const shower = showers[x] ??= place(add(stage, "shower", "shower"), x, 11);
    const way = [0, 1, 2, 3].map(third => `translate(${aside * third / 3}em, ${third * 8.7}em) scaleY(${third ? 1 : 0.5})`);
    shower.animate({transform: way, opacity: [1, 1, 1, 0]}, {duration: 800, easing: "ease-in"});
    await app.wait(0.75);
}

async function shineOn(x, aside) {
    app.play("shine");
    const beams = place(add(stage, "beams"), x, 12);
    beams.style.transform = `skewX(${Math.atan(aside / 34)}rad)`;
    beams.animate({opacity: [0, 0.8, 0.5, 0.8, 0]}, 1000).onfinish = () => beams.remove();
    await app.wait(0.8);
}

async function flutterOver(x, aside) {
    app.play("flutter");
    const way = [[-3, 14, -20], [3, 19, 20], [0, 15, 0]];
    const transform = way.map(([right, down, turn]) => `translate(${aside + right}em, ${down}em) rotate(${turn}deg)`);
    helpers.butterfly.element.animate({transform: ["none", ...transform, "none"]}, {duration: 1300, easing: "ease-in-out"});
    await app.wait(0.9);
}

function sendButterfly(x) {
    const guest = place(add(stage, "guest"), x, 22), side = x < 50 ? 1 : -1;
    add(guest, "wings", "butterfly");
    const way = [[0, 0, 0], [8, -9, 1], [22, -3, 1], [38, -14, 1], [56, -8, 1], [80, -45, 1]];
    const transform = way.map(([right, down, size]) => `translate(${right * side}em, ${down}em) rotate(${25 * side}deg) scale(${size})`);
    guest.animate({transform}, 5000).onfinish = () => guest.remove();
}

const newGarden = () => shuffled(colours).slice(0, potsAt.length).map(colour => ({colour, showers: 0}));

class Bed {
    constructor(plant, x) {
        Object.assign(this, {plant, x, element: place(add(stage, "bed"), x, 18)});
        this.leaves = add(add(this.element, "sway"), "plant");
        this.pot = add(this.element, "pot", "pot");
        this.show();
        popIn(this.pot);
        this.element.onpointerdown = () => {
            bounce(this.pot);
            if (this.ask) this.ask();
            else if (this.blooms) app.say(this.plant.colour);
        };
    }
    get blooms() {
        return this.plant.showers >= inBloom;
    }
    show() {
        const picture = [null, "sprout", "bud", "flower-" + this.plant.colour][this.plant.showers];
        this.leaves.style.backgroundImage = picture ? `url(${picture}.svg)` : "none";
        this.leaves.parentNode.style.height = [0, 10, 19, 28][this.plant.showers] + "em"; // no more of it has to be drawn
    }
    grow() {
        this.plant.showers++;
        this.show();
        this.leaves.animate({transform: ["scale(.6)", "scale(1)"]}, {duration: 500, easing: springy});
        app.play("grow" + this.plant.showers);
        if (!this.blooms) return;
        burst(this.x, 24, ["#FFD047", "#FFF"]);
        sendButterfly(this.x);
        mascot.cheer();
        app.say(this.plant.colour);
    }
}

// Marks what is to be touched, for the hand too, until it is. A touch on another one is refused.
function touched(wanted, all = [], refused) {
    return new Promise(resolve => {
        const marked = new AbortController(), listen = {signal: marked.signal};
        for (const other of all) if (other !== wanted) other.addEventListener("pointerdown", () => refused(other), listen);
        wanted.classList.add("wanted");
        wanted.addEventListener("pointerdown", () => {
            wanted.classList.remove("wanted");
            marked.abort();
            resolve();
        }, listen);
    });
}

function refuse(element) {
    shake(element);
    mascot.refuse();
    app.play("no");
}

// Every pot on its own, in any order.
async function waterFreely(beds, changed) {
    app.say("water");
    await Promise.all(beds.map(async bed => {
        while (!bed.blooms) {
            await touched(bed.element);
            await sendHelper("rain", bed.x);
            bed.grow();
            changed();
        }
    }));
}

// One plant after another thinks of what it needs. Whoever else is called stays where they are.
async function answerWishes(beds, changed) {
    const waiting = Object.values(helpers).map(({element}) => element);
    let last;
    const isNext = bed => !bed.blooms && (bed !== last || beds.every(one => one === bed || one.blooms));
    while (beds.some(isNext)) {
        const bed = last = oneOf(beds.filter(isNext)), need = oneOf(Object.keys(helpers)), {element, wish, home} = helpers[need];
        const thought = addThought(bed.x, [30, 24, 18][bed.plant.showers], wish);
        bounce(bed.pot);
        bed.ask = () => app.say("need_" + need);
        bed.ask();
        await touched(element, waiting, wrong => {
            refuse(wrong);
            bed.ask();
        });
        bed.ask = null;
        thought.remove();
        stage.classList.add("busy");
        element.classList.add("at-work");
        await sendHelper(need, bed.x);
        bed.grow();
        changed();
        element.style.left = home + "em";
        await app.wait(bed.blooms ? 1.9 : 0.5);
        stage.classList.remove("busy");
        element.classList.remove("at-work");
    }
}

// The mascot asks for one flower after another, and puts them into a basket.
async function gatherBouquet(beds) {
    const basket = place(add(stage, "basket", "basket"), 79, 54.5);
    popIn(basket);
    for (const [i, bed] of shuffled(beds).slice(0, bouquet).entries()) {
        const {colour} = bed.plant, thought = addThought(91, 26, "flower-" + colour), ask = () => app.say("give_" + colour);
        let mistakes = 0;
        ask();
        await touched(bed.element, beds.filter(one => one.blooms).map(one => one.element), wrong => {
            refuse(wrong.firstChild);
            if (++mistakes % 2 === 0) ask(); // the other times the flower says its own colour
        });
        thought.remove();
        app.play("pick");
        mascot.cheer();
        bed.plant.showers = 0;
        bed.show();
        const picked = place(add(stage, "picked", "flower-" + colour), bed.x, 17.6), side = i - 1;
        const toBasket = `translate(${79 + side * 3.8 - bed.x}em, ${side ? 11.5 : 10}em) rotate(${side * 14}deg) scale(.52)`;
        const way = {transform: ["none", "translate(0, -5em)", toBasket]};
        await picked.animate(way, {duration: 900, easing: "ease-in-out", fill: "forwards"}).finished;
        bounce(basket);
        await app.wait(0.7);
    }
}

(async () => {
    const progress = await app.start({gardens: 0, plants: newGarden()});
    offerHints(() => stage.querySelector(".wanted"));
    ["rain", "sun"].forEach(callHelper);
    const beds = progress.plants.map((plant, i) => new Bed(plant, potsAt[i])), save = () => app.save(progress);
    if (progress.gardens) callHelper("butterfly");
    if (beds.some(bed => !bed.blooms)) await (progress.gardens ? answerWishes : waterFreely)(beds, save);
    await app.wait(1.8);
    await gatherBouquet(beds);

    progress.gardens++;
    progress.plants = newGarden();
    save();
    app.report("GardenGrown", {gardens: progress.gardens});
    app.say("thanks");
    await app.wait(1.9);
    app.say("beautiful");
    potsAt.forEach(sendButterfly);
    mascot.cheer();
    await celebrate();
    app.win();
})();
