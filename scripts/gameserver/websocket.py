"""The server's end of a web socket (RFC 6455): it sends each text back. "close 1001" closes with that status, and after
"silence" it says nothing any more."""
import base64
import hashlib
import struct

TEXT, CLOSE, PING, PONG = 1, 8, 9, 10
MOST_BYTES = 4_000_000  # of a message


def accept(key):
    return base64.b64encode(hashlib.sha1((key + "258EAFA5-E914-47DA-95CA-C5AB0DC85B11").encode()).digest()).decode()


def read_frame(stream):
    """Whether it is the last of its message, what it is, and its bytes."""
    head = stream.read(2)
    if len(head) < 2:
        raise ConnectionError("it has ended")
    first, second = head
    length = second & 127
    if length > 125:
        length = struct.unpack(">H" if length == 126 else ">Q", stream.read(2 if length == 126 else 8))[0]
    if length > MOST_BYTES:
        raise ConnectionError("too long")
    if not second & 128:
        raise ValueError("a client's frame must be masked")
    mask = stream.read(4)
    return bool(first & 128), first & 15, bytes(byte ^ mask[i % 4] for i, byte in enumerate(stream.read(length)))


def write_frame(stream, kind, data):
    length = struct.pack(">B", len(data)) if len(data) < 126 else struct.pack(">BH", 126, len(data)) \
        if len(data) < 65536 else struct.pack(">BQ", 127, len(data))
    stream.write(bytes([128 | kind]) + length + data)


def talk(reader, writer):
    message = b""
    while True:
        is_last, kind, data = read_frame(reader)
        if kind == CLOSE:
            return write_frame(writer, CLOSE, data[:2])
        if kind == PING:
            write_frame(writer, PONG, data)
        if kind > CLOSE:
            continue
        message += data
        if len(message) > MOST_BYTES:
            raise ConnectionError("too long")
        if not is_last:
            continue
        if message.startswith(b"close "):
            return write_frame(writer, CLOSE, struct.pack(">H", int(message[6:])))
        if message == b"silence":
            return reader.read()
        write_frame(writer, TEXT, message)
        message = b""
