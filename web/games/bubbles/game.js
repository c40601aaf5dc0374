// The mascot blows bubbles with animals inside. The card shows which of them to free, and the voice counts along. A visit has
// three rounds: several of one animal, one each of several animals, and whoever sits in the bubbles of one colour.
const animals = ["cat", "dog", "frog", "pig", "chick", "rabbit", "fox", "panda"];
const colours = ["red", "yellow", "green", "blue"];
const lanes = [31, 46, 61, 76, 91], wandAt = [21.5, 43], secondsToRise = 12;

const mascot = addMascot(10.5, 53);
add(mascot.element, "wand", "wand");

let round = null; // while bubbles can be popped

// Each answers what is said, what fits each seat of the card, and which animals and colours there are.
const kinds = [
    (count, others) => {
        const [animal, ...rest] = shuffled(animals);
        return {phrase: "find_" + animal, wishes: Array(count).fill({animal}), cast: [animal, ...rest.slice(0, others)]};
    },
    (count, others) => {
        const cast = shuffled(animals).slice(0, count + others);
        return {phrase: "find_friends", wishes: cast.slice(0, count).map(animal => ({animal})), cast};
    },
    count => {
        const colour = oneOf(colours);
        return {phrase: "pop_" + colour, wishes: Array(count).fill({colour}), cast: animals, colours};
    },
];
const pictureOf = ({animal, colour}) => animal ? "animals/" + animal : "bubble-" + colour;

// The free seat that this bubble would fill.
function seatFor(bubble) {
    const fits = ({wish}) => Object.keys(wish).every(name => wish[name] === bubble[name]);
    return round?.seats.find(seat => !seat.found && fits(seat));
}

// More to count, and more others between them, as the child gets on.
function playRound(level, kind) {
    const mine = kind(Math.min(2 + Math.ceil(level / 2), 5), Math.min(1 + level, 3));
    mine.card = add(stage, "card");
    mine.seats = mine.wishes.map(wish => ({wish, element: add(mine.card, wish.colour ? "seat sample" : "seat", pictureOf(wish))}));
    popIn(mine.card);
    app.say(mine.phrase);
    return new Promise(done => {
        round = Object.assign(mine, {found: 0, mistakes: 0, done});
        blowBubbles(mine);
    });
}

async function blowBubbles(mine) {
    const order = shuffled(lanes); // always the same round, so that no bubble runs into the one before
    for (let blown = 0; round === mine; blown++) {
        const wanted = blown % 2 === 0 || Math.random() < 0.15;
        let bubble;
        do bubble = {animal: oneOf(mine.cast), colour: oneOf(mine.colours ?? ["clear"])};
        while (Boolean(seatFor(bubble)) !== wanted);
        mascot.blow();
        blow(bubble, order[blown % order.length]);
        await app.wait(blown < 4 ? 0.7 : 1.4);
    }
}

// Out of the wand, over to its lane, and up.
function blow(bubble, x) {
    const lane = place(add(stage, "lane"), x, 45), skin = add(lane, "bubble", "bubble-" + bubble.colour);
    add(skin, "animal", "animals/" + bubble.animal);
    const sway = between(1, 2), top = 45 + 8 + Math.max(0, stage.offsetTop / stage.offsetWidth * 100);
    const way = [[wandAt[0] - x, wandAt[1] - 45, 0.1], [0, 0, 1], [sway, -top / 3, 1], [-sway, -top * 2 / 3, 1], [sway, -top, 1]];
    const transform = way.map(([right, down, size]) => `translate(${right}em, ${down}em) scale(${size})`);
    lane.animate({transform, offset: [0, 0.13, 0.42, 0.71, 1]}, secondsToRise * 1000).onfinish = () => lane.remove();
    lane.bubble = bubble;
    lane.onpointerdown = () => touch(lane);
}

function pop(lane) {
    const at = middleOf(lane);
    lane.remove();
    burst(...at, ["#FFF", "#7DBDF2", "#2F8FC9"]);
    return at;
}

async function touch(lane) {
    const mine = round, seat = seatFor(lane.bubble);
    if (!mine) return;
    if (!seat) {
        shake(lane.firstChild);
        bounce(mine.card);
        mascot.refuse();
        app.play("wobble");
        if (++mine.mistakes % 2 === 0) app.say(mine.phrase);
        return;
    }
    seat.found = true;
    const number = ++mine.found, last = number === mine.seats.length;
    if (last) round = null;
    app.playAppSound("fx_bubble_burst");
    await flyTo(seat.element, lane.bubble.animal, pop(lane));
    app.say("count_" + number);
    if (last) mine.done(mine);
}

async function flyTo(seat, animal, [x, y]) {
    const freed = place(add(stage, "freed", "animals/" + animal), x, y), [toX, toY] = middleOf(seat);
    const way = ["scale(1)", "scale(1.5) rotate(-10deg)", `translate(${toX - x}em, ${toY - y}em) scale(.85)`];
    await freed.animate({transform: way}, {duration: 650, easing: "ease-in-out"}).finished;
    freed.remove();
    seat.style.backgroundImage = `url(animals/${animal}.svg)`;
    seat.classList.add("taken");
    bounce(seat);
}

async function endRound({card, seats}) {
    await app.wait(0.9);
    app.play("round");
    mascot.cheer();
    for (const lane of stage.querySelectorAll(".lane")) pop(lane);
    for (const {element} of seats) await bounce(element);
    card.remove();
}

function wantedInView() {
    const fits = lane => seatFor(lane.bubble) && middleOf(lane)[1] > 20 && middleOf(lane)[1] < 50;
    return [...stage.querySelectorAll(".lane")].find(fits);
}

(async () => {
    const progress = await app.start({level: 0});
    offerHints(wantedInView);
    for (const kind of kinds) {
        const played = await playRound(progress.level, kind);
        app.report("BubblesRound", {level: progress.level, mistakes: played.mistakes});
        progress.level++;
        app.save(progress);
        await endRound(played);
    }
    app.say("all_free");
    mascot.cheer();
    await celebrate();
    app.win();
})();
