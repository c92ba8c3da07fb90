import News.Square

OutcomeToast { glyph: "close" }
