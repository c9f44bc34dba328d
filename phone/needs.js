// Begins the game where the browser has all that it needs, or tells what is missing. Old browsers must understand this file.
var isVietnamese = navigator.language.indexOf('vi') === 0;
document.documentElement.lang = isVietnamese ? 'vi' : 'en';
var words = isVietnamese ? {
  loading: 'Đang mở nhà hàng…', upright: 'Xoay ngang điện thoại nhé!', turn: 'Hoặc chạm vào đây',
  locked: 'Không xoay được? Hãy tắt Khóa hướng dọc.', elsewhere: 'Bạn đang chơi ở một trang khác', here: 'Chơi ở đây',
  ended: 'Hẹn gặp lại!', play: 'Chơi', failed: 'Không tải được trò chơi. Máy tính còn bật không?', broken: 'Có lỗi rồi. Mình thử lại nhé!',
  retry: 'Thử lại',
  old: 'Trình duyệt này quá cũ để chơi. Hãy cập nhật nó nhé!',
  pages: 'Phần mềm của điện thoại quá cũ để chơi. Hãy cập nhật nhé!',
  program: 'Trình duyệt này không chạy được trò chơi. Hãy thử trình duyệt khác nhé!',
  drawing: 'Trình duyệt này không vẽ được trò chơi. Hãy thử trình duyệt khác nhé!',
  store: 'Trình duyệt này không lưu được trò chơi. Hãy thoát chế độ ẩn danh hoặc cho phép cookie nhé!'
} : {
  loading: 'Opening the restaurant…', upright: 'Turn your phone sideways!', turn: 'Or tap here',
  locked: "It doesn't turn? Switch off Portrait Orientation Lock.", elsewhere: "You're playing on another page", here: 'Play here',
  ended: 'See you soon!', play: 'Play', failed: "The game didn't load. Is the computer still on?", broken: "Something went wrong. Let's try again!",
  retry: 'Try again',
  old: 'This browser is too old for the game. Please update it!',
  pages: "Your phone's software is too old for the game. Please update it!",
  program: "This browser can't run the game. Please try another one!",
  drawing: "This browser can't draw the game. Please try another one!",
  store: "This browser can't save your game. Leave the private window, or allow cookies!"
};

(function () {
  var needs = {
    old: function () { return new Function('a', 'a ??= 1'); },
    pages: function () { return window.BroadcastChannel; },  // iPhones have it since iOS 15.4
    program: function () { return window.WebAssembly; },
    drawing: function () {
      var context = document.createElement('canvas').getContext('webgl2');
      context.getExtension('WEBGL_lose_context').loseContext();  // the game's own shall have all the room
      return true;
    },
    store: function () { return window.indexedDB && window.localStorage; }
  };
  function has(need) {
    try { return needs[need](); } catch (error) { return false; }
  }
  for (var need in needs)
    if (!has(need)) {
      document.getElementById('stoppedText').textContent = words[need];
      document.getElementById('again').textContent = words.retry;
      document.getElementById('again').onclick = function () { location.reload(); };
      document.getElementById('stopped').hidden = false;
      return;
    }
  var game = document.createElement('script');
  game.text = document.getElementById('game').text;
  document.body.appendChild(game);
})();
