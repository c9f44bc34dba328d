"""What the families of requests share."""

import dataclasses
import pathlib


@dataclasses.dataclass
class Fault:
    """Something that goes wrong with the next requests for a path."""

    path: str
    times: int = 1
    status: int = 0  # answers so, with the body below
    body: str = ""
    delay: float = 0  # seconds before the answer
    cut: int = -1  # breaks the connection after so many bytes of the answer


@dataclasses.dataclass
class State:
    content: pathlib.Path  # what the pack tool wrote
    address: str = ""  # of this server
    values: dict = dataclasses.field(default_factory=dict)  # remote values that go before the built-in ones
    files: dict = dataclasses.field(default_factory=dict)  # path -> bytes that go before the packed files
    country: dict = dataclasses.field(default_factory=dict)  # replaces fields of the answer to the look-up
    faults: list = dataclasses.field(default_factory=list)
    log: list = dataclasses.field(default_factory=list)  # "GET /path" of every request so far
