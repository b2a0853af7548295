// What pages expect that were made for anybody's ads. The page asks through `mraid`, and the game answers through
// `mraidbridge`.
(() => {
  const STATES = { LOADING: "loading", DEFAULT: "default", EXPANDED: "expanded", HIDDEN: "hidden" };
  const listeners = {};
  let state = STATES.LOADING, placement = "", viewable = false;

  const tell = (event, ...details) => (listeners[event] || []).slice().forEach(listener => listener(...details));
  const ask = command => { window.location.href = "mraid://" + command; };

  window.app = window.app || { type: "" };
  window.mraid = {
    STATES, INTERSTITIAL: "interstitial",
    getVersion: () => "2.0",
    getState: () => state,
    getPlacementType: () => placement,
    isViewable: () => viewable,
    addEventListener: (event, listener) => { (listeners[event] = listeners[event] || []).push(listener); },
    removeEventListener: (event, listener) => {
      listeners[event] = (listeners[event] || []).filter(known => listener && known !== listener);
    },
    open: () => ask("open"), // the store: the game knows where
    close: () => ask("close"),
  };
  window.mraidbridge = {
    setState: next => { state = next; },
    setPlacementType: next => { placement = next; },
    setIsViewable: next => { viewable = next; },
    notifyStateChangeEvent: () => tell("stateChange", state),
    notifyViewableChangeEvent: () => tell("viewableChange", viewable),
    fireReadyEvent: () => tell("ready"),
  };
})();
