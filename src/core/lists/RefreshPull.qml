import QtQuick
import News.Core

// Moves a RefreshListView at its upper end: tells the header how far the reader pulls, holds it open while
// the owner reloads, and keeps a list that rests at its beginning there when its head grows.
Item {
    id: pull

    required property ListView list
    required property EGORefreshTableHeaderView header // none: the list cannot be pulled
    required property real wantedLead
    // Above the first row: what always stands there, and the room for the header.
    property real lead: 0
    property real room: 0
    // The last two offsets.
    property real latest: 0
    property real former: 0

    function offset(): real { return list.contentY - list.originY + lead; }

    function takeLead() {
        const before = offset();
        lead = wantedLead;
        if (before < 1 && !list.dragging) list.contentY = list.originY - lead + Math.min(before, 0);
        if (glide.running) glideTo(-header.inset, glide.duration);
    }

    function glideTo(target: real, duration: int) {
        glide.stop();
        glide.to = list.originY - lead + target;
        glide.duration = duration;
        glide.start();
    }

    function showTop(animated: bool) {
        const opening = header ? header.inset : 0;
        list.positionViewAtBeginning();
        list.contentY = list.originY - lead - (animated ? 0 : opening);
        if (animated && opening > 0) glideTo(-opening, 200);
    }

    // The list is moved by somebody else.
    function letGo() {
        glide.stop();
        room = header ? header.inset : 0;
    }

    function follow() {
        const now = offset();
        if (now === latest) return;
        former = latest;
        latest = now;
        header.egoRefreshScrollViewDidScroll(now, list.dragging);
    }

    // As rows of unequal heights leave at the foot, the list guesses its height anew; Qt then takes it out of the
    // reader's hand and puts it back at its edge.
    function stayPulled() {
        if (list.dragging && latest === -room && former < latest) list.contentY += former - latest;
    }

    function close() {
        if (offset() < 0 && !list.dragging) return glideTo(0, 300);
        glide.stop();
        room = 0;
    }

    onWantedLeadChanged: takeLead()
    Component.onCompleted: {
        takeLead();
        if (!header || header.inset === 0) return;
        room = header.inset;
        showTop(false);
    }

    NumberAnimation {
        id: glide

        target: pull.list
        property: "contentY"
        easing.type: Easing.OutCubic
        onFinished: pull.room = pull.header.inset
    }
    Connections {
        target: pull.list
        enabled: pull.header !== null

        function onContentYChanged() { pull.follow(); }
        function onContentHeightChanged() { pull.stayPulled(); }
        function onDragEnded() { pull.header.egoRefreshScrollViewDidEndDragging(pull.offset()); }
        function onDragStarted() { pull.letGo(); }
    }
    Connections {
        target: pull.header

        function onInsetChanged() {
            if (pull.header.state === EGORefreshTableHeaderView.Loading) pull.room = pull.header.inset;
        }
        function onClosed() { pull.close(); }
    }
}
