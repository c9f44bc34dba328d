"""What the families of requests share."""

import contextlib
import contextvars
import dataclasses
import datetime
import pathlib
import sqlite3
import sys
import time

asked_at = contextvars.ContextVar("asked_at", default="")  # this server's address, as a request from the network knows it
asked_by = contextvars.ContextVar("asked_by", default="")  # the address of who asks from the network; "" for this machine


@dataclasses.dataclass
class Fault:
    """Something that goes wrong with the next requests for a path."""

    path: str  # "*" at its end stands for anything
    times: int = 1
    delay: float = 0  # seconds before the request is looked at
    silent: bool = False  # it never is
    status: int = 0  # answers so, with the body below, and does nothing else
    body: str = ""  # alone: an answer that looks well and is not
    late: float = 0  # seconds between what was done and its answer
    cut: int = -1  # breaks the connection after so many bytes of the answer; what was asked is done

    def matches(self, path: str) -> bool:
        return path.startswith(self.path[:-1]) if self.path.endswith("*") else path == self.path


class State:
    def __init__(self, content: pathlib.Path, folder: pathlib.Path | None = None):
        self.content = content  # what the pack tool wrote
        self.own_address = ""  # on this machine
        self.values = {}  # remote values that go before the built-in ones
        self.files = {}  # path -> bytes that go before the packed files
        self.country = {}  # replaces fields of the answer to the look-up
        self.faults = []
        self.log = []  # "GET /path" of every request so far
        self.bodies = []  # path and text of what was posted last
        self.ahead = 0  # seconds by which the server's clock was ahead of the machine's when it started
        self.clock = 0  # and by which it was moved since
        self.is_alive = False  # the people whom the server made do things; see families/people.py
        self.steering = {}  # key of a wish to /control -> what carries it out; families add theirs
        self.db = open_database(folder)

    @property
    def address(self) -> str:
        return asked_at.get() or self.own_address

    def now(self) -> datetime.datetime:
        return datetime.datetime.fromtimestamp(time.time() + self.ahead + self.clock, datetime.timezone.utc)

    @contextlib.contextmanager
    def transaction(self):
        """Kept whole, or not at all when it raises; one may lie within another. Nothing in it waits, so two never mix."""
        self.db.execute("SAVEPOINT whole")
        try:
            yield
            self.db.execute("RELEASE whole")
        except BaseException:
            # A full disk may have ended it already. Left open, it would take all that follows with it.
            if self.db.in_transaction:
                self.db.execute("ROLLBACK TO whole")
                self.db.execute("RELEASE whole")
            raise


def time_text(moment: datetime.datetime) -> str:
    return moment.strftime("%Y/%m/%d %H:%M:%S")


def open_database(folder: pathlib.Path | None) -> sqlite3.Connection:
    """In memory without a folder. Calls commit what they change themselves; see calls.py."""
    file = ":memory:"
    if folder:
        file = folder / "accounts.db"
        # Made first: it holds what players call their own, and nobody else may read it. One that this user may not write is no
        # damaged one, and ends the server here.
        file.touch(mode=0o600)
        # Games that are logged in bring their players back.
        if is_damaged(file):
            print("The accounts cannot be read, and begin anew.", file=sys.stderr)
            put_aside(file)
            file.touch(mode=0o600)
    db = sqlite3.connect(file, isolation_level=None)
    db.row_factory = sqlite3.Row
    db.execute("PRAGMA journal_mode=WAL")
    db.execute("PRAGMA synchronous=NORMAL")
    return db


def is_damaged(file: pathlib.Path) -> bool:
    """Anywhere in it: else it would show only when somebody can't log in."""
    try:
        with contextlib.closing(sqlite3.connect(file)) as db:
            return db.execute("PRAGMA quick_check(1)").fetchone()[0] != "ok"
    except sqlite3.DatabaseError as error:
        if error.sqlite_errorcode & 0xFF not in (sqlite3.SQLITE_CORRUPT, sqlite3.SQLITE_NOTADB, sqlite3.SQLITE_CANTOPEN):
            raise
        return True


def put_aside(database: pathlib.Path) -> None:
    mark = ".damaged-%d" % (time.time() * 1000)
    for end in ("", "-wal", "-shm"):
        file = database.with_name(database.name + end)
        if file.exists():
            file.rename(database.with_name(database.name + mark + end))
