// Takes the controls off the page's film, and keeps them off: browsers put them back whenever they like.
(() => {
  const events = ["loadedmetadata", "play", "pause", "waiting", "stalled", "ended", "emptied", "ratechange", "volumechange"];
  const find = () => document.getElementById("video") || document.querySelector("video");

  function strip(video) {
    try {
      video.controls = false;
      video.removeAttribute("controls");
      video.disablePictureInPicture = true;
      video.setAttribute("controlsList", "nodownload noplaybackrate noremoteplayback");
    } catch (error) { /* a browser that doesn't know one of them shows no such control */ }
  }

  function install(video) {
    if (!video || video.tagName !== "VIDEO" || video.unlockControls) return;
    const again = () => strip(video);
    const seen = () => { if (!document.hidden) again(); };
    const attributes = new MutationObserver(() => { if (video.hasAttribute("controls")) again(); });
    again();
    events.forEach(event => video.addEventListener(event, again, { passive: true }));
    attributes.observe(video, { attributes: true, attributeFilter: ["controls"] });
    document.addEventListener("visibilitychange", seen);
    video.unlockControls = () => {
      events.forEach(event => video.removeEventListener(event, again));
      attributes.disconnect();
      document.removeEventListener("visibilitychange", seen);
      delete video.unlockControls;
    };
  }

  install(find());
  if (document.readyState === "loading") document.addEventListener("DOMContentLoaded", () => install(find()));
  if (!window.videoWatch) {
    window.videoWatch = new MutationObserver(() => document.querySelectorAll("video").forEach(install));
    window.videoWatch.observe(document, { childList: true, subtree: true });
  }
})();
