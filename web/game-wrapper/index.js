// Runs in every web game's page once it has loaded. The app cannot draw over a page, so its back button is drawn here.
(() => {
    if (document.getElementById("wrapper-back")) return;
    const back = document.createElement("button");
    back.id = "wrapper-back";
    back.setAttribute("aria-label", "Back");
    back.style.cssText = "position:fixed;left:2.8vmin;top:2.8vmin;width:14.4vmin;height:14.4vmin;z-index:2147483647;" +
        "padding:0;border:0;outline:0;cursor:pointer;transition:transform .1s;background:none";
    back.innerHTML = `<svg viewBox="0 0 200 200" fill="none" stroke="#43284F" stroke-linecap="round" stroke-linejoin="round">
        <circle cx="100" cy="100" r="92" fill="#128A88" stroke-width="8"/>
        <circle cx="100" cy="94" r="85" fill="#1FB5B0" stroke="none"/>
        <path d="M32,74 Q44,40 76,28" stroke="#FFF" stroke-opacity=".6" stroke-width="10"/>
        <path d="M138,96 H66 M92,66 L62,96 L92,126" stroke-width="36"/>
        <path d="M138,96 H66 M92,66 L62,96 L92,126" stroke="#FFF" stroke-width="20"/></svg>`;
    back.addEventListener("pointerdown", event => {
        event.stopPropagation();
        back.style.transform = "scale(.9)";
    });
    back.addEventListener("pointerleave", () => back.style.transform = "");
    back.addEventListener("click", () => window.CindralOutgoing(JSON.stringify({m: "game.w.exit_game"})));
    document.body.append(back);
})();
