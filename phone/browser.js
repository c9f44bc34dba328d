// What the engine asks of the browser. Each call answers later, by a function of the program.
mergeInto(LibraryManager.library, {
  $Answer: function (bytes, call) {
    var at = _malloc(bytes.length + 1);
    HEAPU8.set(bytes, at);
    call(at, bytes.length);
    _free(at);
  },
  $Running: {},
  // What takes the browser a while is not done within the frame, unless the page may end at any moment.
  $Later: [],
  $AfterFrame__deps: ['$Later'],
  $AfterFrame: function (act) {
    var isFirst = Later.push(act) == 1, goOn = function () { Later.splice(0).forEach(function (next) { next(); }); };
    if (document.hidden) goOn();
    else if (isFirst) setTimeout(goOn);
  },

  BrowserFetch__deps: ['$Answer', '$Running', '$AfterFrame'],
  BrowserFetch: function (id, url, method, headers, body, size, patience, timeout) {
    var stop = new AbortController(), isLate = false, watch;
    var giveUp = function () { isLate = true; stop.abort(); };
    // What stands still for so long is over. Of what is sent no browser tells how much has left the phone: that has
    // as long as a line with 1 kB/s takes.
    var move = function (toSend) { clearTimeout(watch); watch = setTimeout(giveUp, (patience + toSend / 1000) * 1000); };
    Running[id] = stop;
    if (timeout > 0) setTimeout(giveUp, timeout * 1000);
    var options = { method: UTF8ToString(method), headers: JSON.parse(UTF8ToString(headers)), signal: stop.signal, cache: 'no-cache' };
    if (size > 0) options.body = HEAPU8.slice(body, body + size);
    var end = function (how, text) {
      if (!Running[id]) return;
      delete Running[id];
      Answer(new TextEncoder().encode(text), function (at, length) { _BrowserFetchEnd(id, how, at, length); });
    };
    url = UTF8ToString(url);
    new Promise(AfterFrame).then(function () {
      move(size);
      return fetch(url, options);
    }).then(function (reply) {
      move(0);
      var lines = [];
      reply.headers.forEach(function (value, name) { lines.push(name, value); });
      Answer(new TextEncoder().encode(lines.join('\n')), function (at, length) {
        _BrowserFetchHead(id, reply.status, +reply.headers.get('content-length') || 0, at, length);
      });
      var reader = reply.body.getReader();
      var next = function (part) {
        if (!Running[id]) return;
        if (part.done) return end(0, '');
        move(0);
        Answer(part.value, function (at, length) { _BrowserFetchBody(id, at, length); });
        return reader.read().then(next);
      };
      return reader.read().then(next);
    }).catch(function (error) { end(isLate ? 2 : 1, String(error)); });
  },
  BrowserFetchStop__deps: ['$Running'],
  BrowserFetchStop: function (id) {
    var stop = Running[id];
    delete Running[id];
    if (stop) stop.abort();
  },

  $Sockets: {},
  BrowserSocket__deps: ['$Answer', '$Sockets'],
  BrowserSocket: function (id, url) {
    var socket;
    try { socket = new WebSocket(UTF8ToString(url)); } catch (error) { return 0; }
    Sockets[id] = socket;
    socket.binaryType = 'arraybuffer';
    var tell = function (what, bytes) { if (Sockets[id] === socket) Answer(bytes, function (at, length) { _BrowserSocketEvent(id, what, at, length); }); };
    socket.onopen = function () { tell(0, []); };
    socket.onmessage = function (event) {
      var isText = typeof event.data == 'string';
      tell(isText ? 1 : 2, isText ? new TextEncoder().encode(event.data) : new Uint8Array(event.data));
    };
    socket.onclose = function (event) { tell(3, new TextEncoder().encode('closed: ' + event.code + ' ' + event.reason)); delete Sockets[id]; };
    return 1;
  },
  BrowserSocketSend__deps: ['$Sockets'],
  BrowserSocketSend: function (id, bytes, size, isBinary) {
    var part = HEAPU8.slice(bytes, bytes + size);
    if (Sockets[id]) Sockets[id].send(isBinary ? part : new TextDecoder().decode(part));
  },
  BrowserSocketClose__deps: ['$Sockets'],
  BrowserSocketClose: function (id) { if (Sockets[id]) Sockets[id].close(); },

  // Pictures are fetched and unpacked beside the game, and handed to the GPU piece by piece: a large one at once would
  // hold up a frame.
  $Pictures: {},
  BrowserPicture__deps: ['$Pictures', '$AfterFrame'],
  BrowserPicture: function (texture, path, offset, width, height) {
    path = UTF8ToString(path);
    var picture = Pictures[texture] = { width: width, height: height, at: 0 };
    new Promise(AfterFrame).then(function () {
      return Module.pictureOf(path, offset);
    }).then(function (found) {
      return found.packed ? Module.unpack(found.packed) : found.bytes.subarray(0, width * height * 4);
    }).then(function (source) { picture.source = source; }).catch(function (error) {
      console.error(path, error);
      picture.at = height;  // gaps are better than waiting for ever
    });
  },
  BrowserPictureIsHere__deps: ['$Pictures'],
  BrowserPictureIsHere: function (texture) {
    var picture = Pictures[texture];
    if (picture && picture.at < picture.height) return 0;
    delete Pictures[texture];
    return 1;
  },
  BrowserPicturesLeft__deps: ['$Pictures'],
  BrowserPicturesLeft: function () {
    return Object.keys(Pictures).filter(function (texture) { return Pictures[texture].at < Pictures[texture].height; }).length;
  },
  BrowserShown: function () { Module.onShown(); },
  BrowserPictureStop__deps: ['$Pictures'],
  BrowserPictureStop: function (texture) { delete Pictures[texture]; },
  BrowserPictureStep__deps: ['$Pictures', '$GL', '$AfterFrame'],
  BrowserPictureStep: function (seconds) {
    var end = performance.now() + seconds * 1000;
    for (var texture in Pictures) {
      var picture = Pictures[texture], source = picture.source, width = picture.width;
      if (!source) continue;
      GLctx.bindTexture(GLctx.TEXTURE_2D, GL.textures[texture]);
      while (picture.at < picture.height) {
        var y = picture.at, rows = Math.min(Math.ceil(30000 / width), picture.height - y);
        if (source.close) {
          GLctx.pixelStorei(GLctx.UNPACK_SKIP_ROWS, y);
          GLctx.texSubImage2D(GLctx.TEXTURE_2D, 0, 0, y, width, rows, GLctx.RGBA, GLctx.UNSIGNED_BYTE, source);
          GLctx.pixelStorei(GLctx.UNPACK_SKIP_ROWS, 0);
        } else {
          GLctx.texSubImage2D(GLctx.TEXTURE_2D, 0, 0, y, width, rows, GLctx.RGBA, GLctx.UNSIGNED_BYTE, source, y * width * 4);
        }
        picture.at += rows;
        if (performance.now() > end) return;
      }
      if (source.close) AfterFrame(Module.letGo.bind(null, source));
      picture.source = null;
    }
  },

  $EmojiCanvas: function (size) {
    EmojiCanvas.context = EmojiCanvas.context || document.createElement('canvas').getContext('2d', { willReadFrequently: true });
    EmojiCanvas.context.font = size + 'px sans-serif';
    return EmojiCanvas.context;
  },
  BrowserEmojiWidth__deps: ['$EmojiCanvas'],
  BrowserEmojiWidth: function (text, size) { return Math.ceil(EmojiCanvas(size).measureText(UTF8ToString(text)).width) || 1; },
  BrowserEmoji__deps: ['$EmojiCanvas'],
  BrowserEmoji: function (text, size, width, height, ascent, pixels) {
    var canvas = EmojiCanvas(size).canvas;
    canvas.width = width;
    canvas.height = height;
    EmojiCanvas(size).fillText(UTF8ToString(text), 0, ascent);  // its new size has made the canvas forget the font
    HEAPU8.set(EmojiCanvas(size).getImageData(0, 0, width, height).data, pixels);
  },

  // A phone shows its keyboard for a field of the page. It lies above the game: the keyboard hides the game's own.
  BrowserKeyboard__deps: ['$Answer'],
  BrowserKeyboard: function (isOpen, text, hint, limit, isNumeric, isSecret) {
    var field = document.getElementById('typed'), bar = document.getElementById('typing');
    if (!field.oninput) {
      field.oninput = function () { Answer(new TextEncoder().encode(field.value), function (at, length) { _BrowserTyped(at, length); }); };
      field.onblur = function () { if (!bar.hidden) _BrowserTyped(0, 0); };
      ['keydown', 'keypress', 'keyup'].forEach(function (kind) {
        field.addEventListener(kind, function (event) {
          event.stopPropagation();
          if (kind == 'keydown' && event.key == 'Enter' && !event.isComposing) _BrowserTyped(0, 1);
        });
      });
    }
    bar.hidden = !isOpen;
    document.getElementById('typedFor').textContent = UTF8ToString(hint);
    field.value = UTF8ToString(text);
    if (!isOpen) return field.blur();
    field.type = isSecret ? 'password' : 'text';
    field.maxLength = limit > 0 ? limit : 100000;
    field.inputMode = isNumeric ? 'numeric' : 'text';
    field.focus();
  },

  // What the game has taken out or changed. The caret stays before what stood behind it.
  BrowserCorrect: function (text) {
    var field = document.getElementById('typed'), behind = field.value.length - field.selectionEnd;
    field.value = UTF8ToString(text);
    var caret = Math.max(0, field.value.length - behind);
    field.setSelectionRange(caret, caret);
  },

  // Both only work while a finger is lifted. A page without encryption has no other way to copy.
  BrowserCopy: function (text) {
    var line = document.createElement('span');
    line.textContent = UTF8ToString(text);
    line.style.userSelect = line.style.webkitUserSelect = 'text';
    document.body.append(line);
    getSelection().selectAllChildren(line);
    document.execCommand('copy');
    line.remove();
  },
  BrowserOpen: function (url) {
    var link = document.createElement('a');
    link.href = UTF8ToString(url);
    link.target = '_blank';
    link.rel = 'noopener';
    link.click();
  },

  // Several saves go together, unless the page may end at any moment.
  BrowserKeepFiles: function () {
    if (document.hidden) return Module.keepFiles();
    Module.keepSoon = Module.keepSoon || setTimeout(function () { Module.keepSoon = null; Module.keepFiles(); }, 300);
  },
  BrowserEnded: function () { Module.onQuit(); }
});
