// Animals drift by in bubbles. The card shows which of them to free, and how many; the voice counts along.
const animals = ["cat", "dog", "frog", "pig", "chick", "rabbit", "fox", "panda"];
const lanes = [12, 27, 42, 57, 72, 87];
const roundsPerVisit = 3, secondsToRise = 11;

let round = null; // while bubbles can be popped

// More to count, and more others between them, as the child gets on.
function playRound(level, wanted) {
    const count = Math.min(2 + Math.ceil(level / 2), 5);
    const others = shuffled(animals.filter(one => one !== wanted)).slice(0, Math.min(1 + level, 5));
    const card = add(stage, "card");
    const seats = Array.from({length: count}, () => add(card, "seat", "animals/" + wanted));
    popIn(card);
    app.say("find_" + wanted);
    return new Promise(done => {
        round = {wanted, others, card, seats, found: 0, mistakes: 0, done};
        blowBubbles(round);
    });
}

async function blowBubbles(mine) {
    const order = shuffled(lanes); // always the same round, so that no bubble runs into the one before
    for (let blown = 0; round === mine; blown++) {
        const wantedNow = blown % 2 === 1 || Math.random() < 0.15;
        blow(wantedNow ? mine.wanted : oneOf(mine.others), order[blown % order.length], Math.max(0, 4 - blown));
        await app.wait(blown < 4 ? 0.15 : 1.3);
    }
}

// The first of a round are on their way already.
function blow(animal, x, headStart) {
    const lane = place(add(stage, "lane"), x, 64), bubble = add(lane, "bubble", "bubble");
    add(bubble, "animal", "animals/" + animal);
    lane.dataset.animal = animal;
    const sway = between(-2, 2), top = 16 + stage.offsetTop / stage.offsetWidth * 100 + 56;
    const way = [0, 1, 2, 3, 4].map(step => `translate(${step % 2 ? sway : -sway}em, ${-top * step / 4}em)`);
    const rise = lane.animate({transform: way}, secondsToRise * 1000);
    rise.currentTime = headStart * 1400;
    rise.onfinish = () => lane.remove();
    lane.onpointerdown = () => touch(lane, animal);
    if (headStart) popIn(bubble);
}

function pop(lane) {
    const at = middleOf(lane);
    lane.remove();
    burst(...at, ["#FFF", "#7DBDF2", "#2F8FC9"]);
    return at;
}

async function touch(lane, animal) {
    const mine = round;
    if (!mine) return;
    if (animal !== mine.wanted) {
        shake(lane.firstChild);
        bounce(mine.card);
        app.play("wobble");
        if (++mine.mistakes % 2 === 0) app.say("find_" + mine.wanted);
        return;
    }
    const seat = mine.seats[mine.found++], number = mine.found, last = number === mine.seats.length;
    if (last) round = null;
    app.playAppSound("fx_bubble_burst");
    await flyTo(seat, animal, pop(lane));
    app.say("count_" + number);
    if (last) mine.done(mine);
}

async function flyTo(seat, animal, [x, y]) {
    const freed = place(add(stage, "freed", "animals/" + animal), x, y), [toX, toY] = middleOf(seat);
    const way = ["scale(1)", "scale(1.5) rotate(-10deg)", `translate(${toX - x}em, ${toY - y}em) scale(.85)`];
    await freed.animate({transform: way}, {duration: 650, easing: "ease-in-out"}).finished;
    freed.remove();
    seat.classList.add("taken");
    bounce(seat);
}

async function endRound({card, seats}) {
    await app.wait(0.9);
    app.play("round");
    for (const lane of stage.querySelectorAll(".lane")) pop(lane);
    for (const seat of seats) await bounce(seat);
    card.remove();
}

function wantedInView() {
    const fits = lane => lane.dataset.animal === round?.wanted && middleOf(lane)[1] > 20 && middleOf(lane)[1] < 50;
    return [...stage.querySelectorAll(".lane")].find(fits);
}

(async () => {
    const progress = await app.start({level: 0});
    offerHints(wantedInView);
    for (const wanted of shuffled(animals).slice(0, roundsPerVisit)) {
        const played = await playRound(progress.level, wanted);
        app.report("BubblesRound", {level: progress.level, mistakes: played.mistakes});
        progress.level++;
        app.save(progress);
        await endRound(played);
    }
    app.say("all_free");
    await celebrate();
    app.win();
})();
