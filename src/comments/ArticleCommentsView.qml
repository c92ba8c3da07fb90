pragma ComponentBehavior: Bound

import QtQuick
import News.Comments

Column {
    id: view

    required property ArticleCommentsController controller

    objectName: "article comments"

    Repeater {
        model: view.controller.comments

        delegate: AllCommentCell {
            width: view.width
            onTouched: view.controller.hiddenKeyBoard()
            onAnswered: view.controller.huiFuCLick(record.commentId)
            onReplyAnswered: replyId => view.controller.replyBtnClicked(record.commentId, replyId)
            onFolded: view.controller.fold(record.commentId)
        }
    }
}
