-- The local database as a new installation finds it: every table in its present layout, and the first settings.

-- As the app keeps its texts, so that nothing is converted when a long list is read. Only a new file can be told this.
PRAGMA encoding = 'UTF-16le';

-- Readers and a writer do not wait for each other.
.once /dev/null
PRAGMA journal_mode = WAL;

CREATE TABLE versionConfig(version integer);
INSERT INTO versionConfig (version) VALUES (1021);

-- Columns with their items, headlines and advertisements.
CREATE TABLE Part(parentId text, partId text, partName text, partOrder integer, orderStatus integer,icon text,image text,bgColor text,wordColor text, partStyle integer, isContributor integer default 0, linkUrl text);
CREATE TABLE News(partId text, newsId text, modifiedOn text,newsTitle text,content text,publishMethod int,newsUrl text,newsPhoto text,createdDate text,onTop int,commentCount int,viewCount int,picCount int,praisesCount int,photos text,picMinMore text,glods text,AuthorityGroup text,glodsArr text, contributorId text);
CREATE TABLE HotSpot(partId text, newsId text, imageUrl text,newsUrl text,aDId text,content int,newsTitle text,hotSpotPhoto text,URL text,AuthorityGroup text,glodsArr text, primary key (partId,newsId));
CREATE TABLE AdNews(adType integer, ADId text, imageUrl text,URL text,content text,IsPublicAd default 0);

-- Articles, and what the reader thinks of them.
CREATE TABLE NewsDetail(newsId text, newsTitle text, content text,newsUrl text,newsPhoto text,isPraises integer,publishMethod integer,isFavorites integer,createDate text,viewCount integer,modifiedOn text,contentSourse text);
CREATE TABLE Author(newsId text, orgId text, authorName text, userId text, status integer);
CREATE TABLE Attachment(newsId text, linkAddress text, status integer,fileName text);
CREATE TABLE NewsAdditionalInfo(newsId text, userId text, isPraises integer, isFavorites integer, praisesOrStep text default 0);
CREATE TABLE ImageCache(newsId text, imageURL text, imageFilePath text, primary key (newsId,imageURL));
CREATE TABLE NewsWebInfo(newsId text, wblength text);
CREATE TABLE Comment(newsId text, commentId text, newsTitle text, content text, userPhoto text, userId text, userName text, location text, cmtError text, commentTime text, parentId text, geographicInformation text, replyCount integer, praisesCount integer, commentCount integer);
CREATE TABLE Revelation(updateProgress real, relId text, status integer, isUserSend integer,relSize real,sendId text,relContent text,createDate text,sendName text,postTime text, isFinishUpload integer, isItemFailUpLoad integer);
CREATE TABLE delRevelation(updateProgress real, relId text, status integer, isUserSend integer,relSize real,sendId text,relContent text,createDate text,sendName text,postTime text, isFinishUpload integer);

-- The current user: at most one row each.
CREATE TABLE User(account text, userName text, headIcon text, uQQ text, uTag text, gender text, sexVisibility integer, tel text, telVisibility integer, email text, emailVisibility integer, birthday text, birthdayVisibility integer);
CREATE TABLE UserMessage(missHome text, homeTown text, persionalized text, userName text, error text, userid text, liveCity text, userHeadurl text, phoneNumber text, hometownCode text, sexNum integer);

-- The settings: always exactly one row. Notifications are shown, pictures are loaded on every network.
CREATE TABLE SystemConfiguration(showPushNoti integer, downloadPicWifiOnly integer, downloadStoryWifiOnly integer, uploadPicWifiOnly integer, uploadStoryWifiOnly integer, playStoryBackMode integer);
INSERT INTO SystemConfiguration VALUES (1, 0, 0, 0, 0, 0);
