#pragma once

#include "net/SocketReciveDelegate.h"
#include "ui/Screen.h"

// The open game servers, two in a row. The chosen one is remembered.
class UIServerSelect : public Screen<UIServerSelect>, public SocketReciveDelegate {
public:
    bool init() override;
    void close() override;
    void reciveDataHandler(std::string& body, int cmd, bool isPush) override;  // -100: the list has changed

private:
    void initServerPanel();
    void selectServer(int index);
    Copies m_items;
};
