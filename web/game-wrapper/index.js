// Runs in every web game's page once it has loaded. The app cannot draw over a page, so the way home is drawn here.
(() => {
    if (document.getElementById("wrapper-home")) return;
    const home = document.createElement("button");
    home.id = "wrapper-home";
    home.setAttribute("aria-label", "Home");
    home.style.cssText = "position:fixed;left:3vmin;top:3vmin;width:14vmin;height:14vmin;z-index:2147483647;" +
        "padding:0;border:0;outline:0;background:none;cursor:pointer;transition:transform .1s";
    home.innerHTML = `<svg viewBox="0 0 100 100" stroke="#4A3657" stroke-width="6" stroke-linejoin="round">
        <circle cx="50" cy="50" r="45" fill="#FFC93C"/>
        <path d="M50 24 23 49h8v24h13V58h12v15h13V49h8z" fill="#FFF" stroke-width="5"/></svg>`;
    home.addEventListener("pointerdown", event => {
        event.stopPropagation();
        home.style.transform = "scale(.9)";
    });
    home.addEventListener("pointerleave", () => home.style.transform = "");
    home.addEventListener("click", () => window.CindralOutgoing(JSON.stringify({m: "game.w.exit_game"})));
    document.body.append(home);
})();
