"""The maker's web servers on the loopback address, for tests; WebPeer.h starts and drives it.

It shares no code with the game, so a wrong signature or request is refused as a real server would refuse it.
Commands come on standard input and answers leave on standard output, one line of JSON each. The first line out
is the game's settings for this peer. It ends when its input is closed.
"""
import base64
import hashlib
import hmac
import json
import os
import sys
import threading
import time
import uuid
from datetime import datetime, timezone
from http.server import BaseHTTPRequestHandler
from socketserver import ThreadingTCPServer
from urllib.parse import parse_qsl, unquote

APP_ID, VERSION, SHARED_KEY, SECRET_KEY = "app-7", "1.2.3", "shared-9", "sécret-key"

state = {"unixTime": None, "tokenSeconds": 3600, "claimCode": "CLAIM-42", "portabilityStatus": "Received"}
scripted = {}  # replies by path; they go before the servers' own
heard = []
tokens = {}  # when each expires
nonces = set()


def now():
    return time.time() if state["unixTime"] is None else state["unixTime"]


def has_valid_token(request):
    return tokens.get(request["headers"].get("applicationtoken"), 0) > now()


def issue_token(request):
    query = parse_qsl(request["query"])
    if [key for key, _ in query] != ["applicationId", "semanticVersion", "sharedKey", "nonce", "signature"]:
        return 400, "wrong parameters"
    *signed, nonce, signature = (value for _, value in query)
    message = ",".join(signed + [nonce]).encode("utf-16-le")
    expected = base64.b64encode(hmac.digest(SECRET_KEY.encode("utf-16-le"), message, hashlib.sha256)).decode()
    if signed != [APP_ID, VERSION, SHARED_KEY] or signature != expected:
        return 403, "wrong signature"
    if nonce in nonces or str(uuid.UUID(nonce)) != nonce:
        return 403, "wrong nonce"
    nonces.add(nonce)
    token = f"token-{len(tokens) + 1}"
    tokens[token] = now() + state["tokenSeconds"]
    expires_at = datetime.fromtimestamp(tokens[token], timezone.utc).isoformat()
    return 200, json.dumps({"token": token, "expiresAt": expires_at})


def names_a_player(request):
    identifiers = json.loads(request["body"])["identifiers"]
    return (request["headers"].get("content-type") == "application/json" and identifiers
            and all(list(entry) == ["value", "type"] and entry["value"] for entry in identifiers))


def answer_data_rights(request, operation):
    if not has_valid_token(request):
        return 401, "no valid token"
    if dict(parse_qsl(request["query"])).get("r") not in ("GDPR", "CCPA"):
        return 400, "no regime"
    if request["method"] == "GET" and [unquote(step) for step in operation.split("/")] == ["status", state["claimCode"]]:
        return 200, json.dumps({"claimCode": state["claimCode"], "requestStatus": state["portabilityStatus"]})
    if request["method"] != "POST" or operation not in ("consent", "revoke", "portability"):
        return 404, "no such operation"
    if not names_a_player(request):
        return 400, "no identifiers"
    return 200, json.dumps({"claimCode": state["claimCode"]}) if operation == "portability" else ""


def answer(request):
    path = request["path"]
    if path == "/identity/token":
        return issue_token(request)
    if path == "/time/now":
        return 200, f'<?xml version="1.0"?>\n<string>{int(now())}</string>'
    if path == "/privacy/version":
        return 200, "1"
    if path.startswith("/privacy/"):
        return answer_data_rights(request, path.removeprefix("/privacy/"))
    return 404, "no such page"


def reply_to(request):
    reply = scripted.get(request["path"])
    if reply is None:
        status, text = answer(request)
        return {"status": status}, text.encode()
    if reply["needsToken"] and not has_valid_token(request):
        return {"status": 401}, b"no valid token"
    return reply, base64.b64decode(reply["body"])


class Handler(BaseHTTPRequestHandler):
    def serve(self):
        path, _, query = self.path.partition("?")
        request = {"method": self.command, "path": path, "query": query,
                   "headers": {name.lower(): ", ".join(self.headers.get_all(name)) for name in self.headers},
                   "body": self.rfile.read(int(self.headers.get("Content-Length", 0))).decode(errors="replace")}
        reply, body = reply_to(request)
        heard.append(request | {"status": reply["status"]})
        try:
            self.send(reply, body)
        except ConnectionError:
            pass  # the game has given up

    def send(self, reply, body):
        self.send_response(reply["status"])
        if reply.get("location"):
            self.send_header("Location", reply["location"])
        self.send_header("Content-Length", len(body) + (100 if reply.get("isCutOff") else 0))
        self.end_headers()
        if self.command == "HEAD":
            return
        self.wfile.write(body[:len(body) // 2])
        time.sleep(reply.get("delaySeconds", 0))
        self.wfile.write(body[len(body) // 2:])

    do_GET = do_POST = do_PUT = do_DELETE = do_HEAD = serve

    def log_message(self, *_):
        pass


def settings_for(base):
    return {
        "identity": {"baseUrl": base + "/identity", "tokenPath": "token", "appId": APP_ID.upper(),
                     "semanticVersion": VERSION, "sharedKey": SHARED_KEY, "secretKey": SECRET_KEY},
        "time": {"baseUrl": base + "/time", "path": "now"},
        "privacy": {"baseUrl": base + "/privacy", "consentPath": "consent", "revokePath": "revoke",
                    "portabilityPath": "portability", "portabilityStatusPath": "status/{0}", "versionPath": "version",
                    "resultsPage": base + "/results/{0}"},
    }


def main():
    ThreadingTCPServer.request_queue_size = 64
    server = ThreadingTCPServer(("127.0.0.1", 0), Handler)
    threading.Thread(target=server.serve_forever, daemon=True).start()
    base = f"http://127.0.0.1:{server.server_address[1]}"
    print(json.dumps({"base": base, "settings": settings_for(base)}), flush=True)
    for line in sys.stdin:
        command = json.loads(line)
        scripted.update(command.get("replies", {}))
        state.update(command.get("state", {}))
        print(json.dumps(heard), flush=True)
    os._exit(0)  # without waiting for slow replies


main()
