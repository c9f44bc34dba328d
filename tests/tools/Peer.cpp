/*
 * Forks a process that accepts connections on a loopback port and forks again for each, so that
 * the test's callback answers in a process of its own. The test keeps just the port and the
 * process id. The destructor kills and reaps the accepting process.
 */
#include "tests/tools/Peer.h"

#include <netinet/in.h>
#include <openssl/sha.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <stdexcept>

#include "engine/data/Cipher.h"

// Takes one byte at a time so that nothing after the blank line leaves the socket; if the stream
// ends early, what came so far is returned.
std::string Peer::Line::Read() const {
  std::string head;
  char letter;
  while (!head.ends_with("\r\n\r\n") && read(socket_, &letter, 1) == 1) head += letter;
  return head;
}

void Peer::Line::Say(std::string_view bytes) const {
  while (!bytes.empty()) {
    // send may take only part of the bytes, hence the loop; MSG_NOSIGNAL turns a closed connection
    // into an error instead of a SIGPIPE.
    ssize_t said = send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (said <= 0) _exit(0);  // nobody listens any more
    bytes.remove_prefix(static_cast<size_t>(said));
  }
}

void Peer::Line::AgreeToSocket() const {
  std::string head = Read(), name = "Sec-WebSocket-Key: ";
  std::string key = head.substr(head.find(name) + name.size());
  key = key.substr(0, key.find('\r')) + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11";
  std::string digest(SHA_DIGEST_LENGTH, '\0');
  SHA1(reinterpret_cast<const unsigned char*>(key.data()), key.size(),
       reinterpret_cast<unsigned char*>(digest.data()));
  Say("HTTP/1.1 101 Switching Protocols\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
      "Sec-WebSocket-Accept: " +
      Cipher::ToBase64(digest) + "\r\n\r\n");
}

Peer::Peer(const std::function<void(const Line&)>& answer) {
  int door = socket(AF_INET, SOCK_STREAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t length = sizeof(address);
  auto* general = reinterpret_cast<sockaddr*>(&address);
  if (bind(door, general, length) != 0 || listen(door, 8) != 0 || getsockname(door, general, &length) != 0)
    throw std::runtime_error("no port for a peer");
  port_ = ntohs(address.sin_port);
  // Text still in stdio buffers would be copied into the child and could be printed twice.
  std::fflush(nullptr);
  process_ = fork();
  if (process_ == 0) {
    // With SIGCHLD ignored the kernel reaps the finished children, so none stay as zombies.
    std::signal(SIGCHLD, SIG_IGN);
    for (int caller; (caller = accept(door, nullptr, nullptr)) >= 0; close(caller)) {
      if (fork() != 0) continue;
      answer(Line(caller));
      _exit(0);
    }
    _exit(0);
  }
  close(door);
}

Peer::~Peer() {
  kill(process_, SIGKILL);
  waitpid(process_, nullptr, 0);
}

std::string Peer::url(const std::string& scheme) const {
  return scheme + "://127.0.0.1:" + std::to_string(port_);
}
