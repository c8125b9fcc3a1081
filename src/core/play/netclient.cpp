#include "core/play/netclient.h"

#include "core/board/board.h"

std::wstring nuvik::serverRefusal() { return L"Not while a game of the chess server is on the board"; }

bool nuvik::refusedOnServer() {
    if (!isOnServer() || MyNetClient::m_pNetClient->m_isActing) return false;
    BaseBoard::pMe->setPrompt(serverRefusal(), false);
    return true;
}
