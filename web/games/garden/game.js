// Five pots and a cloud. Each shower makes a plant grow, and the third opens a flower, whose colour the voice names.
// A garden that is left half grown is found so again.
const colours = ["red", "yellow", "blue", "orange", "pink", "purple", "white"];
const potsAt = [16, 33, 50, 67, 84], inBloom = 3;

const cloud = add(stage, "cloud", "cloud");
cloud.style.translate = "50em";
cloud.onpointerdown = () => shake(cloud);

const newGarden = () => shuffled(colours).slice(0, potsAt.length).map(colour => ({colour, showers: 0}));

function show({colour, showers}, bed) {
    const picture = [null, "sprout", "bud", "flower-" + colour][showers];
    bed.querySelector(".plant").style.backgroundImage = picture ? `url(${picture}.svg)` : "none";
}

async function rainOn(x) {
    cloud.style.translate = x + "em";
    await app.wait(0.3);
    app.play("rain");
    for (let i = 0; i < 9; i++) {
        const drop = place(add(stage, "drop", "drop"), x + between(-5, 3), 13);
        const fall = {transform: ["none", "translateY(29em)"], opacity: [1, 1, 1, 0]};
        drop.animate(fall, {duration: 500, delay: i * 50, easing: "ease-in", fill: "backwards"}).onfinish = () => drop.remove();
    }
    await app.wait(0.75);
}

function sendButterfly(x) {
    const butterfly = place(add(stage, "butterfly"), x, 22), side = x < 50 ? 1 : -1;
    add(butterfly, "wings", "butterfly");
    const way = [[0, 0, 0], [8, -9, 1], [22, -3, 1], [38, -14, 1], [56, -8, 1], [80, -45, 1]];
    const transform = way.map(([right, down, size]) => `translate(${right * side}em, ${down}em) rotate(${25 * side}deg) scale(${size})`);
    butterfly.animate({transform}, 5000).onfinish = () => butterfly.remove();
}

function grow(plant, bed, x) {
    plant.showers++;
    show(plant, bed);
    bed.querySelector(".plant").animate({transform: ["scale(.6)", "scale(1)"]}, {duration: 500, easing: springy});
    app.play("grow" + plant.showers);
    if (plant.showers < inBloom) return;
    burst(x, 24, ["#FFD047", "#FFF"]);
    sendButterfly(x);
    app.say(plant.colour);
}

// Resolves when it is in bloom. A flower that is touched says its colour again.
function tend(plant, x, changed) {
    const bed = place(add(stage, "bed"), x, 18);
    add(add(bed, "sway"), "plant");
    const pot = add(bed, "pot", "pot");
    show(plant, bed);
    popIn(pot);
    let raining = false;
    return new Promise(bloomed => {
        const look = () => plant.showers < inBloom ? bed.classList.add("thirsty") : bloomed();
        look();
        bed.onpointerdown = async () => {
            bounce(pot);
            if (plant.showers >= inBloom) return app.say(plant.colour);
            if (raining) return;
            raining = true;
            bed.classList.remove("thirsty");
            await rainOn(x);
            grow(plant, bed, x);
            changed();
            raining = false;
            look();
        };
    });
}

(async () => {
    const progress = await app.start({gardens: 0, plants: newGarden()});
    if (progress.plants.every(plant => plant.showers >= inBloom)) progress.plants = newGarden();
    offerHints(() => stage.querySelector(".thirsty"));
    app.say("water");
    await Promise.all(progress.plants.map((plant, i) => tend(plant, potsAt[i], () => app.save(progress))));
    progress.gardens++;
    app.save(progress);
    app.report("GardenGrown", {gardens: progress.gardens});
    await app.wait(1.8);
    app.say("beautiful");
    potsAt.forEach(sendButterfly);
    await celebrate();
    app.win();
})();
