// Loads the game into the page, keeps what it saves, and sees to the phone around it.
const $ = id => document.getElementById(id);
$('loadingText').textContent = words.loading;
$('uprightText').textContent = words.upright;
$('uprightHint').textContent = screen.orientation?.lock && document.documentElement.requestFullscreen ? words.turn : words.locked;
$('again').onclick = () => location.reload();

const pause = time => new Promise(done => setTimeout(done, time));

let isRunning = false, isStopped = false;
function stop(text, button) {
  isStopped = true;
  tellAway();
  $('stoppedText').textContent = text;
  $('again').textContent = button;
  $('stopped').hidden = false;
}
function fail(error, text = words.failed) {
  console.error(error);
  if (!isStopped) stop(error instanceof WebAssembly.CompileError ? words.old : text, words.retry);
}
// After an error in the program no frame comes any more, and it is told nothing from then on.
function crash(error) {
  wasAway = true;
  hear();
  fail(error, words.broken);
}
addEventListener('error', ({ error }) => {
  if (isRunning && (error instanceof WebAssembly.Exception || /wasm/.test(error?.stack))) crash(error);
});

// ---- Only the page that was opened last plays and saves: an older one would write its own game over the newer one's.
const me = Math.random().toString(36).slice(2);
const pages = new BroadcastChannel('pages');
// Two that open at the same moment don't hear of each other in time: the one whose name was written over stops.
function isOwner() {
  if (localStorage.owner === me) return true;
  if (!isStopped) stop(words.elsewhere, words.here);
  return false;
}
async function takeOver() {
  await new Promise(done => {
    let waiting = setTimeout(done, 300);  // nobody else is here
    pages.onmessage = ({ data }) => {
      if (data.to !== me) return;
      clearTimeout(waiting);
      waiting = setTimeout(done, 3000);  // somebody saves
      if (data.isDone) done();
    };
    pages.postMessage({ opened: me });
  });
  localStorage.owner = me;
  addEventListener('storage', isOwner);
  pages.onmessage = async ({ data }) => {
    if (!data.opened || isStopped) return;
    pages.postMessage({ to: data.opened });
    stop(words.elsewhere, words.here);
    await keepFiles();
    pages.postMessage({ to: data.opened, isDone: true });
  };
}

// ---- Saved files go to the browser's own store, all of one moment together.
let keeping = null, keepAgain = false;
function keepOnce() {
  return new Promise(done => {
    setTimeout(done, 20000, new Error('the store does not answer'));
    Module.FS.syncfs(false, done);
  });
}
function keepFiles() {
  keepAgain = !!keeping;
  return keeping ??= (async () => {
    let failures = 0;
    do {
      keepAgain = false;
      if (!isRunning || !isOwner()) break;
      const error = await keepOnce().catch(error => error);
      if (!error) {
        failures = 0;
        Module._BrowserKept(true);
        continue;
      }
      console.warn('saved files:', error);
      keepAgain = true;
      // Browsers cut the connection of a page in the background. The next attempt has one of its own.
      Module.FS.filesystems.IDBFS.quit();
      // A file that went away meanwhile only ends this attempt.
      if (failures++ && error.name !== 'ErrnoError') Module._BrowserKept(false);
      if (failures > 1) await pause(500);
    } while (keepAgain);
    keeping = null;
  })();
}

// ---- Parts are named by what is in them, so the browser never asks again for one that it has.
const url = name => 'page/' + name;
let loaded = 0, toLoad = 0;
function count(bytes) {
  loaded += bytes;
  $('bar').firstChild.style.width = 100 * loaded / toLoad + '%';
}
async function ask(name, signal) {
  const reply = await fetch(url(name), { signal });
  if (!reply.ok) throw new Error(name + ': ' + reply.status);
  return reply;
}
async function load({ name, size }) {
  const reader = (await ask(name)).body.getReader(), bytes = new Uint8Array(size);
  for (let at = 0, part; !(part = await reader.read()).done; at += part.value.length) {
    bytes.set(part.value, at);
    count(part.value.length);
  }
  return bytes;
}
function put(path, bytes) {
  Module.FS.mkdirTree(path.slice(0, path.lastIndexOf('/')));
  Module.FS.writeFile(path, bytes, { canOwn: true });
}

// A file that comes later has its size at once. When the game opens it before it is there, it waits for it. But a sound is empty
// until then, and fetched when it is first wanted: the game goes on without it. Pictures stay packed, outside of the game's memory.
const later = new Map();
function putLater(path, { name, size }, packed) {
  put(path, new Uint8Array(0));
  const node = Module.FS.lookupPath(path).node, plain = node.stream_ops, stop = new AbortController();
  const file = {
    name, stop, packed, isPicture: name.endsWith('.webp'), isHere: false,
    take(bytes) { node.contents = bytes; node.usedBytes = size; node.stream_ops = plain; file.isHere = true; }
  };
  const isSound = name.endsWith('.sound');
  let isWanted = false;
  async function want() {
    for (isWanted = true; !file.isHere;) await fetchFile(file).catch(() => pause(2000));
  }
  node.usedBytes = isSound ? 0 : size;
  node.stream_ops = {
    ...plain,
    open() {
      if (file.isHere) return;
      if (isSound) return void (isWanted || want());
      stop.abort();
      file.take(loadNow(file, size));
    }
  };
  later.set(path, file);
}
function loadNow({ name, packed }, size) {
  const request = new XMLHttpRequest(), bytes = new Uint8Array(size), from = packed ? URL.createObjectURL(packed) : url(name);
  request.open('GET', from, false);
  request.overrideMimeType('text/plain; charset=x-user-defined');  // the only way to get bytes without going on
  try { request.send(); } catch (error) { console.warn(name, error); }
  if (packed) URL.revokeObjectURL(from);
  const text = request.status === 200 ? request.responseText : '';
  for (let i = 0; i < text.length; ++i) bytes[i] = text.charCodeAt(i);
  return bytes;
}
async function fetchFile(file) {
  if (file.isHere || file.packed) return;
  await (file.fetching ??= (async () => {
    const reply = await ask(file.name, file.stop.signal);
    if (file.isPicture) return file.packed = await reply.blob();
    const bytes = new Uint8Array(await reply.arrayBuffer());
    if (!file.isHere) file.take(bytes);
  })().finally(() => file.fetching = null));
}
// Of a picture that may still be on its way, without making the game wait. Its name is given without an ending, or it lies
// somewhere in a downloaded bundle.
async function pictureOf(name, offset) {
  const isThere = ending => later.has(name + ending) || Module.FS.analyzePath(name + ending).exists;
  const path = name + (['.webp', '.rgba'].find(isThere) ?? ''), file = later.get(path);
  for (let tries = 0; file && !file.isHere && !file.packed; ++tries)
    await fetchFile(file).catch(() => pause(Math.min(1000 * 2 ** tries, 30000)));
  if (file?.packed) return { packed: file.packed };
  // What the game wrote itself is held as signed bytes, which the GPU refuses.
  const { contents, usedBytes } = Module.FS.lookupPath(path).node;
  const bytes = new Uint8Array(contents.buffer, contents.byteOffset, usedBytes).subarray(offset);
  // A packed one begins with a mark, which no pixel can be, and its length.
  if (String.fromCharCode(...bytes.subarray(0, 4)) !== 'RIFF') return { bytes };
  return { packed: bytes.slice(0, 8 + new DataView(bytes.buffer, bytes.byteOffset).getUint32(4, true)) };
}
// Pictures are unpacked, and given back when the GPU has them, on a thread of their own: each would hold up a frame.
const beside = new Worker(URL.createObjectURL(new Blob([`onmessage = async ({ data: { id, bytes, used } }) => {
  if (used) return used.close();
  try {
    const picture = await createImageBitmap(new Blob([bytes]), { premultiplyAlpha: 'none', colorSpaceConversion: 'none' });
    postMessage({ id, picture }, [picture]);
  } catch (error) {
    postMessage({ id, error: String(error) });
  }
}`])));
const unpacking = [];
beside.onmessage = ({ data: { id, picture, error } }) => {
  const { done, failed } = unpacking[id];
  delete unpacking[id];
  picture ? done(picture) : failed(error);
};
function unpack(bytes) {
  return new Promise((done, failed) => beside.postMessage({ id: unpacking.push({ done, failed }) - 1, bytes }));
}
const letGo = used => beside.postMessage({ used }, [used]);
async function loadRest() {
  for (const file of later.values())
    try {
      await fetchFile(file);
    } catch { /* it comes when it is opened */ }
}

// ---- Hidden, or held upright, the game pauses and is silent.
const upright = matchMedia('(orientation: portrait) and (pointer: coarse)');
let wasAway = false;
function tellAway() {
  $('upright').hidden = !upright.matches;
  const isAway = document.hidden || upright.matches || isStopped;
  if (!isRunning || isAway === wasAway) return;
  wasAway = isAway;
  Module._BrowserAway(isAway);
  hear();
  askTime();
}
// While a phone sleeps, a page's steady clock may stand still. Only the server knows for how long.
let returns = 0;
async function askTime() {
  for (const now = ++returns; now === returns && !wasAway; await pause(2000))
    try {
      const reply = await fetch('/time', { cache: 'no-store', signal: AbortSignal.timeout(5000) });
      if (reply.ok) return Module._BrowserTime(+await reply.text());
    } catch { /* the connection is still asleep */ }
}
function hear() {
  const sound = Module.SDL2?.audioContext;
  if (wasAway) sound?.suspend(); else if (sound && sound.state !== 'running') sound.resume();
}
upright.onchange = document.onvisibilitychange = tellAway;
tellAway();

// ---- Only while a finger is lifted may a page fill the screen, show the keyboard and begin to sound.
// A full screen turns the game sideways, whether or not the phone turns by itself.
function fillScreen() {
  document.documentElement.requestFullscreen?.({ navigationUI: 'hide' }).then(() => screen.orientation.lock('landscape')).catch(() => {});
}
function touched({ target }) {
  if ($('upright').contains(target)) return fillScreen();
  if (!isRunning || wasAway || target !== $('canvas')) return;
  hear();
  Module._BrowserTouched();
  if (!document.fullscreenElement && $('typing').hidden) fillScreen();
}
addEventListener('touchend', touched);
// Some browsers don't tell of every finger that leaves; the next one would pinch with it.
addEventListener('touchstart', ({ touches }) => { if (isRunning && touches.length === 1) Module._BrowserFirstFinger(); }, true);

// What the phone takes for a gesture of its own was no tap.
addEventListener('touchcancel', () => { if (isRunning) Module._BrowserTouchesTaken(); }, true);

// The phone's way back is the game's. A browser goes only once back to what was not touched, and then leaves.
function catchBack() { history.pushState('game', ''); }
addEventListener('popstate', () => {
  if (!isRunning || isStopped) return;
  catchBack();
  if (!wasAway) Module._BrowserBack();
});
addEventListener('beforeunload', event => { if (isRunning && !isStopped && Module._BrowserIsPlaying()) event.returnValue = 'ask'; });

$('canvas').addEventListener('webglcontextlost', event => event.preventDefault());
$('canvas').addEventListener('webglcontextrestored', () => Module._BrowserRedraw());

// ---- Begin
var Module = {
  canvas: $('canvas'),
  keepFiles,
  pictureOf,
  unpack,
  letGo,
  onShown() {
    if ($('loading').hidden) return;
    $('loading').hidden = true;
    loadRest();
  },
  onQuit: () => keepFiles().then(() => stop(words.ended, words.play)),
  onAbort: crash,
};
async function begin() {
  const { program, code, small, first, rest } = PARTS;
  const firstFiles = Object.entries(first);
  toLoad = [program, small, ...Object.values(first)].reduce((sum, part) => sum + part.size, 0);
  const mine = takeOver();
  const compiled = ask(program.name).then(async reply => {
    const counted = reply.clone().body.getReader();
    const made = WebAssembly.compileStreaming(reply);
    for (let part; !(part = await counted.read()).done;) count(part.value.length);
    return made;
  });
  const texts = load(small), files = firstFiles.map(([, part]) => load(part));
  // What fails first is told; the others must not count as forgotten.
  const all = await Promise.all([compiled, texts, mine, ...files]);
  Module.instantiateWasm = (imports, done) => {
    WebAssembly.instantiate(all[0], imports).then(made => done(made, all[0])).catch(error => fail(error, words.broken));
    return {};
  };
  Module.preRun = [() => {
    const packed = all[1], end = packed.indexOf(10);
    let at = end + 1;
    for (const [path, size] of JSON.parse(new TextDecoder().decode(packed.subarray(0, end))))
      put(path, packed.slice(at, at += size));
    firstFiles.forEach(([path, part], i) => path.endsWith('.webp') ? putLater(path, part, new Blob([all[3 + i]])) : put(path, all[3 + i]));
    for (const [path, part] of Object.entries(rest)) putLater(path, part);
    all.length = 1;  // all but the program has its place now
    Module.FS.mkdir('/save');
    Module.FS.mount(Module.FS.filesystems.IDBFS, {}, '/save');
    Module.addRunDependency('save');
    Module.FS.syncfs(true, error => error ? fail(error, words.store) : Module.removeRunDependency('save'));
  }];
  Module.onRuntimeInitialized = () => {
    if (isStopped) return;
    try {
      Module.callMain(['--width', '' + innerWidth, '--height', '' + innerHeight, '--server', location.origin]);
    } catch (error) {
      if (error !== 'unwind') return fail(error, words.broken);
    }
    isRunning = true;
    tellAway();
    if (history.state !== 'game') catchBack();
    navigator.storage?.persist?.();  // asks the browser not to throw the saved game away
  };
  const script = document.createElement('script');
  script.src = url(code.name);
  script.onerror = error => fail(error);
  document.body.append(script);
}
begin().catch(error => fail(error));
