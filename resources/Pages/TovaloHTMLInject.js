// Gives the page of an ad its buttons: the way to the store, the way out, which counts down first, and who shows the ad.
// What is pressed the game hears as a message.
(() => {
  const send = message => { window.location.href = "page://" + message; };
  const timers = { skip: { seconds: 0, left: 0 }, close: { seconds: 0, left: 0 } };

  function add(id, look, text, message) {
    const button = document.getElementById(id) || document.body.appendChild(document.createElement("button"));
    button.id = id;
    button.textContent = text;
    button.style.cssText = "position:fixed;z-index:1000;border:0;color:#fff;font:700 26px sans-serif;" + look;
    button.onclick = () => send(message);
    return button;
  }

  function show(name, button) {
    const { left } = timers[name];
    button.disabled = left > 0;
    button.textContent = left > 0 ? Math.ceil(left) : name === "skip" ? "\u00bb" : "\u00d7";
  }

  function start(name) {
    const timer = timers[name], end = Date.now() + timer.left * 1000;
    stop(name);
    timer.ticking = setInterval(() => {
      timer.left = Math.max(0, (end - Date.now()) / 1000);
      if (timer.button) show(name, timer.button);
      if (timer.left === 0) stop(name);
    }, 100);
  }

  function stop(name) { clearInterval(timers[name].ticking); }

  function exit(name, message) {
    const round = "top:12px;right:12px;width:64px;height:64px;border-radius:32px;background:#3a2f55d0;";
    timers[name].button = add(name + "Button", round, "", message);
    show(name, timers[name].button);
  }

  Object.assign(window, {
    setSize: (width, height) => {
      document.documentElement.style.setProperty("--ad-width", width + "px");
      document.documentElement.style.setProperty("--ad-height", height + "px");
    },
    disableVideoControls: () => document.querySelectorAll("video").forEach(video => { video.controls = false; }),
    initCTAButton: () => {
      const page = document.getElementById("cta");
      if (page) page.onclick = () => send("cta_clicked"); // the page has drawn one
      else add("ctaButton", "bottom:52px;left:20%;width:60%;height:96px;border-radius:42px;background:#3dbe6c;",
               "\u25b6", "cta_clicked");
    },
    initInfoButton: () => add("infoButton", "top:12px;left:12px;width:48px;height:48px;border-radius:24px;"
                              + "background:#3a2f5580;", "i", "open_info"),

    setTimeInitial: seconds => { timers.close.seconds = seconds; },
    setCloseTimeRemaining: seconds => { timers.close.left = seconds; },
    startCloseTimer: () => start("close"),
    initCloseTimer: () => exit("close", "close_ad"),
    stopTimer: () => stop("close"),
    setSkipTimeInitial: seconds => { timers.skip.seconds = seconds; },
    setSkipTimeRemaining: seconds => { timers.skip.left = seconds; },
    startSkipTimer: () => start("skip"),
    initSkipTimer: () => exit("skip", "skip_ad"),
    stopSkipTimer: () => stop("skip"),
    removeVideoPlayer: () => document.querySelectorAll("video").forEach(video => { video.pause(); video.remove(); }),
  });
})();
