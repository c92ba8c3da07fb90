import QtQuick

// Keeps the keyboard with the screen that is in front: Tab goes round within it, never to what lies below.
FocusScope {
    id: fence

    required property bool inFront
    default property alias content: area.data

    // Return, where no field or button has a use for it.
    signal confirmed

    function endTyping() {
        nowhere.focus = true;
    }
    function enter(forward: bool) {
        const stop = (forward ? head : tail).nextItemInFocusChain(forward);
        if (stop === head || stop === tail) endTyping();
        else stop.forceActiveFocus(Qt.TabFocusReason);
    }

    anchors.fill: parent

    onInFrontChanged: {
        endTyping();
        if (inFront) forceActiveFocus();
        else focus = false;
    }
    Keys.onTabPressed: enter(true)
    Keys.onBacktabPressed: enter(false)
    Keys.onReturnPressed: confirmed()
    Keys.onEnterPressed: confirmed()

    Item { id: nowhere }
    Item {
        id: head

        activeFocusOnTab: true
        onActiveFocusChanged: if (activeFocus) fence.enter(false)
    }
    Item {
        id: area

        anchors.fill: parent
    }
    Item {
        id: tail

        activeFocusOnTab: true
        onActiveFocusChanged: if (activeFocus) fence.enter(true)
    }
}
