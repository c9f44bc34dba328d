# Sourced by ./play and ./check: installs what is missing and builds.

PACKAGES="g++ cmake ninja-build ccache mold pkg-config python3
  libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libvorbis-dev
  nlohmann-json3-dev libsqlite3-dev libcurl4-openssl-dev libssl-dev libboost-dev
  libarchive-dev libpugixml-dev librsvg2-dev libfmt-dev libutf8proc-dev fonts-quicksand fonts-noto-core fonts-noto-color-emoji"

say() { printf '%s\n' "$*" >&2; }

# COMMAND | progress: passes on what the command says, but for lines like "[3/40] Drawing". The last of those stands on a terminal
# as one line that moves, and goes into a log now and then. Silent when there is next to nothing to do.
progress() {
  local line= part status where= began=$SECONDS next=2 shown=
  local form='^\[([0-9]+)/([0-9]+)\] (.*)'
  wipe() { [ -z "$shown" ] || printf '\r\e[K' >&2; shown=; }
  while status=0; IFS= read -r -t 1 part || status=$?; line+=$part; [ $status != 1 ]; do  # above 128: nothing came in time
    if [ $status = 0 ]; then
      if [[ $line =~ $form ]]; then
        where="${BASH_REMATCH[3]}: ${BASH_REMATCH[1]} of ${BASH_REMATCH[2]}"
      else
        [ ! -t 1 ] || wipe
        printf '%s\n' "$line"
      fi
      line=
    fi
    local took=$((SECONDS - began))
    [ -n "$where" ] && [ $took -ge $next ] || continue
    printf -v part '%s (%d:%02d)' "$where" $((took / 60)) $((took % 60))
    if [ -t 2 ]; then
      printf '\r%s\e[K' "$part" >&2
      shown=yes
    else
      say "$part"
      next=$((took + 20))
    fi
  done
  wipe
  printf '%s' "$line"
}

# need PACKAGE...: installs those that are not there yet.
need() {
  local missing
  # A stamp spares the question at every start.
  local stamp="build/.installed-$(printf '%s' "$*" | cksum | cut -d' ' -f1)"
  [ -e "$stamp" ] && return
  missing=$(for p in "$@"; do [ "$(dpkg-query -W -f='${Status}' "$p" 2>/dev/null)" = "install ok installed" ] || echo "$p"; done)
  if [ -n "$missing" ]; then
    command -v apt-get >/dev/null || { say "These packages are missing, and there is no apt-get to install them:" $missing; exit 1; }
    local as=""
    if [ "$(id -u)" != 0 ]; then
      command -v sudo >/dev/null || { say "Please install these packages as root, then start again:" $missing; exit 1; }
      as=sudo
    fi
    say "Installing what is missing:" $missing
    # Somebody else may be installing. apt waits for that with packages, but not with their list.
    local said until=$((SECONDS + 600))
    while ! said=$($as env LC_ALL=C apt-get update -qq 2>&1); do
      [[ $said == *"Could not get lock"* && $SECONDS -lt $until ]] ||
        { say "$said" "The list of packages could not be renewed; trying with the old one."; break; }
      sleep 1
    done
    $as env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq -o DPkg::Lock::Timeout=600 --no-install-recommends $missing >build/install.log 2>&1 ||
      { say "Installing failed; see build/install.log. Needed:" $missing; exit 1; }
  fi
  touch "$stamp"
}

# build FOLDER "CMAKE OPTIONS" TARGET...
build() {
  local folder=$1 options=$2
  shift 2
  if [ ! -e "$folder/build.ninja" ]; then
    say "Setting up the build in $folder."
    cmake -S . -B "$folder" -G Ninja $options >"$folder.log" 2>&1 || { cat "$folder.log" >&2; say "The build could not be set up."; exit 1; }
  fi
  run_ninja "$folder" "$@"
}

# run_ninja FOLDER TARGET...
run_ninja() {
  NINJA_STATUS=$'[%f/%t] Building\n' ninja -C "$@" 2>&1 | progress >"$1.log" ||
    { grep -E 'error|FAILED|undefined' -A3 "$1.log" | cut -c1-300 | head -60 >&2; say "Building failed; the whole output is in $1.log."; exit 1; }
}

# pack_content FOLDER: by the pack tool of that build. All builds share what it makes.
pack_content() {
  PROGRESS=1 "$1/pack" content build/content 2>&1 | progress || { say "The content has mistakes; see above."; exit 1; }
}

# start_server CONTENT: the game server of this machine, until the script ends; $server is its address, or empty.
start_server() {
  local log=build/gameserver.log line
  exec 3< <(exec /usr/bin/python3 tools/gameserver/server.py --port 0 --content "$1" 2>"$log")
  trap "kill $! 2>/dev/null || true" EXIT
  read -r line <&3 || say "The game server did not start (see $log); nothing can be downloaded."
  server=${line##* }
}

# Where the accounts of all who play on this machine lie. Older ones move there, with the server that may be running on them.
accounts=save/accounts
find_accounts() {
  mkdir -p save
  [ -e $accounts ] || [ ! -e build/gameserver ] || mv -T build/gameserver $accounts
  mkdir -p $accounts
}

# join_server CONTENT: the game server that all games of this machine share. It is started when it does not run yet, and ends by
# itself when nobody plays any more: each game holds the lock that the server watches.
join_server() {
  local log=build/gameserver.log line
  find_accounts
  exec 8>>$accounts/players
  flock -s 8  # waits for a server that is about to end
  exec 3< <(exec setsid /usr/bin/python3 tools/gameserver/server.py --port 0 --content "$1" --state $accounts --while-played 2>>$log 8>&-)
  read -r line <&3 || say "The game server did not start (see $log); the game goes on without it."
  server=${line##* }
}
