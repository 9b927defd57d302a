"""fetch_speech_test.py SCRIPTS: tries a copy of fetch-speech whose list names a loopback server."""

import hashlib
import http.server
import io
import os
import platform
import shutil
import socket
import subprocess
import sys
import tempfile
import threading
import unittest
import zipfile
from pathlib import Path

SCRIPTS = sys.argv.pop()


def archive(name):
    data = io.BytesIO()
    with zipfile.ZipFile(data, "w") as content:
        content.writestr(f"{name}/file", name)
    return data.getvalue()


ARCHIVES = {f"/{name}.zip": archive(name) for name in ("library", "other-library", "model")}


class Publisher(http.server.BaseHTTPRequestHandler):
    asked = []

    def do_GET(self):
        self.asked.append(self.path)
        self.send_response(200)
        self.send_header("Content-Length", len(ARCHIVES[self.path]))
        self.end_headers()
        self.wfile.write(ARCHIVES[self.path])

    def log_message(self, *_):
        pass


class FetchSpeech(unittest.TestCase):
    def setUp(self):
        self.home = Path(self.enterContext(tempfile.TemporaryDirectory()))
        self.data = self.home / "Vebo"
        shutil.copytree(SCRIPTS, self.home / "scripts")
        server = self.enterContext(http.server.ThreadingHTTPServer(("127.0.0.1", 0), Publisher))
        threading.Thread(target=server.serve_forever).start()
        self.addCleanup(server.shutdown)
        self.port = server.server_port

    def fetch(self, wrong=None):
        """The lines that it says."""
        with open(self.home / "scripts/speech.txt", "w") as listing:
            for processor, path in zip((platform.machine(), "abacus", "any"), ARCHIVES):
                digest = hashlib.sha256(b"" if path == wrong else ARCHIVES[path]).hexdigest()
                print(processor, f"http://127.0.0.1:{self.port}{path}", digest, file=listing)
        Publisher.asked.clear()
        return subprocess.run(
            self.home / "scripts/fetch-speech",
            env={"PATH": os.environ["PATH"], "XDG_DATA_HOME": self.home},
            capture_output=True,
            text=True,
        ).stderr.splitlines()

    def files(self):
        return sorted(str(p.relative_to(self.data)) for p in self.data.rglob("*") if p.is_file())

    def test_fetches_once(self):
        self.assertEqual(len(self.fetch()), 2)
        self.assertEqual(self.files(), ["Speech/library/file", "Speech/model/file"])
        self.assertEqual(self.data.stat().st_mode & 0o777, 0o700)
        self.assertEqual(self.fetch(), [])
        self.assertEqual(Publisher.asked, [])

    def test_keeps_nothing_with_a_wrong_digest(self):
        self.assertIn("wrong SHA-256", self.fetch(wrong="/model.zip")[-1])
        self.assertEqual(self.files(), ["Speech/library/file"])

    def test_gives_up_on_a_silent_network(self):
        self.port = self.enterContext(socket.create_server(("127.0.0.1", 0))).getsockname()[1]
        (line,) = self.fetch()
        self.assertIn("can't be fetched", line)
        self.assertEqual(self.files(), [])


unittest.main()
