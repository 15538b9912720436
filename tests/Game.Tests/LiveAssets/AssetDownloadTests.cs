/*
 * Runs a game client against a loopback AssetHost and checks which files it downloads, in what
 * order, and what its cache holds afterwards. A test puts files on the host, moves the client to a
 * game stage, and then changes files or sets Tamper or DamageNext to make answers go wrong.
 * Waiting goes through the client: Until, Run, Step and Advance drive the game while the host
 * answers on another task. The host's lists of requests then show whether something was fetched
 * once, again or not at all. Expected errors are announced with ExpectError before they can be
 * logged.
 */
using System.Net;
using System.Net.Sockets;
using CsCheck;
using QuillmoorGames.Velk.Game.Files;
using QuillmoorGames.Velk.Game.LiveAssets;
using QuillmoorGames.Velk.Game.Network.Transport;

namespace QuillmoorGames.Velk.Game.Tests.LiveAssets;

public sealed class AssetDownloadTests : IDisposable
{
    readonly AssetHost host = new();
    readonly AssetClient game;

    public AssetDownloadTests() => game = new AssetClient(host.Port);

    public void Dispose()
    {
        // The client goes first, while its host still answers, and the using closes the host even
        // if that throws.
        using (host)
            game.Dispose();
    }

    /// <summary>
    /// The cases differ in whether the manifest carries tags; neither the order nor the second
    /// start may depend on them.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EachStageFetchesWhatItRequiresSmallestFirstAndASecondStartFetchesNothing(bool hasTags)
    {
        host.ListsTags = hasTags;
        host.Put("large.json", "1234567", stage: 1);
        // The space and the # have to be escaped in the address, or the host would see another
        // name.
        host.Put("sub folder/small#1.json", "1", stage: 0);
        host.Put("later.json", "12", stage: 2);
        host.Put("never.json", "1");
        host.Put("picture-etc.ktx", "1", stage: 1);
        host.Put("picture.png", "123", stage: 1);

        game.Reach(GameStage.Ftue);
        Assert.Equal(["sub folder/small#1.json", "picture.png", "large.json"], host.Downloads);
        // 11 is 1 + 3 + 7, the sizes of the three files fetched. The stage 2 file, the one without
        // a stage and the -etc.ktx picture are not counted.
        Assert.Equal((11, 1), (game.Downloads.RequiredUpdatesTotalSize, game.Downloads.RequiredUpdatesDownloaded));
        game.Reach(GameStage.MainGame);
        Assert.Equal("12", game.Cached("later.json"));

        game.Restart();
        game.Reach(GameStage.MainGame);
        // Three files for the first stage and one for the second: the restart added none.
        Assert.Equal(4, host.Downloads.Length);
    }

    [Fact]
    public void AStageThatRisesDuringADownloadWaitsForItsOwnFiles()
    {
        host.Put("early.json", "1", stage: 1);
        host.Put("later.json", "2", stage: 2);
        host.Tamper = (name, response) => response.StatusCode = name == "early.json" ? 500 : 200;
        game.Downloads.SetGameStage(GameStage.Ftue, showInputBlocker: true).Forget();
        game.Until(() => game.PendingErrors.Code == "required_data_failed");
        Assert.True(game.IsInputBlocked);
        game.Screenshot("required-download");

        // The second stage is asked for while the first is still stuck on its error. Only this
        // later task is awaited, so when it ends both files must be there and the input free
        // again.
        var mainGame = game.Downloads.SetGameStage(GameStage.MainGame, showInputBlocker: true);
        game.Step(5);
        host.Tamper = null;
        game.PendingErrors.DismissError();
        game.Run(mainGame);

        Assert.Equal(("1", "2"), (game.Cached("early.json"), game.Cached("later.json")));
        Assert.False(game.IsInputBlocked);
    }

    [Fact]
    public void AFileThatMovesOnAfterTheManifestWasReadIsFetchedByAFreshManifest()
    {
        host.Put("cards.json", "old", stage: 1);
        // Runs after the answer has been made up, so the manifest goes out with the old tag and
        // the file changes at once. The download then asks for a tag that is gone and gets a 412.
        // As this repeats after each answer, no retry can succeed until Tamper is cleared.
        host.Tamper = (_, _) => host.Put("cards.json", "new", stage: 1);
        var stage = game.Downloads.SetGameStage(GameStage.Ftue, showInputBlocker: false);
        game.Until(() => game.PendingErrors.Code == "required_data_failed");
        Assert.Contains("Possible asset etag mismatch", game.PendingErrors.Top!.InnerException!.Message);

        host.Tamper = null;
        game.PendingErrors.DismissError();
        game.Run(stage);

        Assert.Equal("new", game.Cached("cards.json"));
    }

    /// <summary>
    /// The first two cases spoil only the tag and the last two only the status: a null tag stands
    /// for the right one, so the status alone must cause the refusal.
    /// </summary>
    [Theory]
    [InlineData(200, "\"another\"", "Unexpected 'cards.json' etag")]
    [InlineData(200, "", "No 'cards.json' etag")]
    [InlineData(206, null, "Unknown network error")]
    [InlineData(404, null, "Possible asset missing")]
    public void ARejectedAnswerLeavesTheCachedCopyWhole(int status, string? tag, string error)
    {
        host.Put("cards.json", "old", stage: 1);
        game.Reach(GameStage.Ftue);
        // Without a stage the new version is not required, so the next stage learns its tag from
        // the manifest but leaves the old copy in the cache. The queued download is then the first
        // to ask for it.
        host.Put("cards.json", "new");
        game.Reach(GameStage.MainGame);
        game.ExpectError(error);
        host.Tamper = (name, response) =>
            (response.StatusCode, response.Headers["ETag"]) = (status, tag ?? host.TagOf(name));

        game.Downloads.QueueDownload("cards.json");
        game.Until(() => game.HasLogged(error));
        // The restarted client has only what is on disk, so this shows that the refused answer
        // changed nothing there.
        game.Restart();

        Assert.Equal("old", game.Cached("cards.json"));
    }

    [Fact]
    public void AFileThatArrivesCutShortIsNotKept()
    {
        host.Put("cards.json", "whole");
        game.Reach(GameStage.Ftue);
        game.ExpectError("'cards.json' arrived damaged");
        // Delivers "who" in place of "whole". The host clears DamageNext once it is used, so the
        // next attempt arrives complete.
        host.DamageNext = file => file[..3];
        string? path = null;
        using var waiting = game.Downloads.GetCachedFileInfo("cards.json").Subscribe(file => path = file.FilePath);
        game.Until(() => game.HasLogged("arrived damaged"));
        Assert.Null(game.Cached("cards.json"));

        // Whoever still waits for it has it a little later.
        game.Until(() => path is not null);
        Assert.Equal("whole", game.Cached("cards.json"));
    }

    [Theory]
    [InlineData(429)]
    [InlineData(503)]
    public void WhatABusyHostRefusesIsAskedForAgainNowAndThenByWhoeverWaitsForIt(int status)
    {
        host.Put("wanted", "1");
        host.Put("unwanted", "1");
        game.Reach(GameStage.Ftue);
        game.ExpectError("Unknown network error");
        host.Tamper = (_, response) => response.StatusCode = status;
        game.Downloads.QueueDownload("unwanted");
        // Only "wanted" has a subscriber. "unwanted" is merely queued, and that difference decides
        // which of the two is asked for again.
        using var waiting = game.Downloads.GetCachedFileInfo("wanted").Subscribe();
        game.Advance(60);
        // One of these requests is for "unwanted", which leaves four to eight for "wanted" in a
        // minute: it is repeated, but with pauses.
        Assert.InRange(host.Downloads.Length, 5, 9);

        host.Tamper = null;
        game.Until(() => game.Cached("wanted") is not null);
        // Single with a value counts only that value, so the requests for "wanted" do not matter
        // here.
        Assert.Single(host.Downloads, "unwanted");
    }

    [Fact]
    public void FilesThatMoveOnWhileTheyAreWantedAreAllFetchedByTheNextManifestThatCanBeRead()
    {
        string[] names = ["sky.png", "figure.png"];
        Array.ForEach(names, name => host.Put(name, "old"));
        game.Reach(GameStage.Ftue);
        game.ExpectError("Possible asset etag mismatch");
        game.ExpectError("Unknown network error");
        Array.ForEach(names, name => host.Put(name, "new"));
        host.Tamper = (name, response) =>
        {
            // The host records a request before it calls Tamper, so the count includes the one
            // being answered: this fails the second manifest, the first that is read after the
            // files have changed.
            if (name == AssetFileNames.Manifest && host.ManifestRequests == 2)
                response.StatusCode = 503;
        };
        // The constructor runs through the lazy Select, and that is what makes both subscriptions.
        using var waiting = new CompositeDisposable(
            names.Select(name => game.Downloads.GetCachedFileInfo(name).Subscribe())
        );

        game.Until(() => names.All(name => game.Cached(name) == "new"));

        // Manifests: the first, the one refused with 503, and the one that worked. Downloads: both
        // files refused under their old tags, then both fetched under the new ones. A manifest for
        // each file would give higher counts.
        Assert.Equal((3, 4), (host.ManifestRequests, host.Downloads.Length));
    }

    [Fact]
    public void PicturesThatMoveOnOrAreRefusedDuringARequiredDownloadAreHadAllTheSame()
    {
        host.Put("cards.json", "1", stage: 1);
        host.Put("moved.png", "old");
        host.Put("refused.png", "1");
        // Other names keep the status the host chose. Setting 200 here would hide the 412 that
        // moved.png must get for its old tag.
        host.Tamper = (name, response) =>
            response.StatusCode = name is "cards.json" or "refused.png" ? 503 : response.StatusCode;
        game.ExpectError("Possible asset etag mismatch");
        game.ExpectError("Unknown network error");
        var stage = game.Downloads.SetGameStage(GameStage.Ftue, showInputBlocker: false);
        game.Until(() => game.PendingErrors.Code == "required_data_failed");
        host.Put("moved.png", "new");
        using var moved = game.Downloads.GetCachedFileInfo("moved.png").Subscribe();
        using var refused = game.Downloads.GetCachedFileInfo("refused.png").Subscribe();
        game.Advance(15);

        // Only cards.json still fails, so refused.png has to arrive by its own retry while the
        // required download is stuck. moved.png may have to wait until that download goes on.
        host.Tamper = (name, response) => response.StatusCode = name == "cards.json" ? 503 : response.StatusCode;
        game.Until(() => game.Cached("refused.png") is not null);

        host.Tamper = null;
        game.PendingErrors.DismissError();
        game.Run(stage);
        game.Until(() => game.Cached("moved.png") == "new");
    }

    [Fact]
    public void AFileThatTheManifestIsLateToListIsFetchedOnceItDoes()
    {
        host.Put("cards.json", "old");
        game.Reach(GameStage.Ftue);
        game.ExpectError("Unexpected 'cards.json' etag");
        // The manifest still lists the tag the host has, but each answer carries another, as if
        // the file had changed before the list did.
        host.Tamper = (_, response) => response.Headers["ETag"] = "\"another\"";
        var collection = new AssetPrioritisationDefinition("collection");
        collection.SetBackgroundPriority("cards.json", 1);
        game.Get<IAssetPrioritisationService>().RegisterPrioritisationObservable(Observable.Return(collection));
        game.Downloads.StartOptionalUpdatesDownload();

        // Until then, the manifest is read soon after the refusal, and then about once a minute.
        game.Advance(100);
        // The first manifest came with the stage. Its download was refused, a second manifest
        // followed soon and a third about a minute later, each with one more refused download.
        Assert.Equal((3, 3), (host.ManifestRequests, host.Downloads.Length));

        host.Tamper = null;
        host.Put("cards.json", "new");
        game.Until(() => game.Cached("cards.json") == "new", seconds: 75);
        game.Advance(75);
        // Only one more read was needed, and the 75 seconds after it add none: once the file has
        // arrived, the repeated reads stop.
        Assert.Equal(4, host.ManifestRequests);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatIsOnItsWayIsFetchedAgainOnlyOnceItHasMovedOn(bool movesOn)
    {
        // Puts a line with an adjustable delay between the client and the host. The restart makes
        // the client connect through it.
        var line = game.Line = new Line(() => host.Port, game.Clock);
        game.Restart();
        game.ExpectError("Possible asset etag mismatch");
        game.ExpectError("Unexpected 'large' etag");
        host.Put("refused", "1", priority: 2);
        host.Put("large", "old", stage: 2, priority: 1);
        host.Tamper = (name, response) =>
        {
            if (name == "refused")
                response.StatusCode = 412;
            // The request being answered is already counted, so 1 means the first one for "large".
            // Only that answer sets the delay.
            if (name == "large" && host.Downloads.Count(name.Equals) == 1)
                line.Delay = TimeSpan.FromSeconds(13);
        };
        game.Reach(GameStage.Ftue);
        game.Downloads.SetAssetBackgroundPriorityOverride(new Dictionary<string, int> { ["large"] = 1 });
        game.Downloads.StartOptionalUpdatesDownload();
        game.Until(() => line.Delay > TimeSpan.Zero);
        game.Advance(0.5);
        // The delay lasts half a second only, so the next manifest and the second request for
        // "refused" need not wait 13 seconds as well.
        line.Delay = TimeSpan.Zero;
        if (movesOn)
            host.Put("large", "new", stage: 2, priority: 1);

        // The refusal has the manifest read again, which starts the background download anew.
        game.Until(() => host.Downloads.Count("refused".Equals) == 2);
        // "large" is now wanted by the background download, by a subscriber and by the stage. With
        // its tag unchanged they must share the one download on its way; with a new tag exactly
        // one more is due. The 15 seconds below outlast the 13 of the delay.
        using var onScreen = game.Downloads.GetCachedFileInfo("large").Subscribe();
        game.Reach(GameStage.MainGame);
        game.Advance(15);

        Assert.Equal(movesOn ? "new" : "old", game.Cached("large"));
        Assert.Equal(movesOn ? 2 : 1, host.Downloads.Count("large".Equals));
    }

    [Fact]
    public void WhatIsWantedWhileItsDownloadFailsIsAskedForOnceMore()
    {
        host.Put("picture.png", "1", priority: 1);
        game.Reach(GameStage.Ftue);
        game.ExpectError("Possible asset missing");
        // The length includes the request being answered, so only the first download gets the 404.
        host.Tamper = (_, response) => response.StatusCode = host.Downloads.Length == 1 ? 404 : 200;

        game.Downloads.StartOptionalUpdatesDownload();
        // No frame passes between the start and this subscription, so the subscriber joins while
        // the first attempt, which will fail, is still to be finished.
        using var onScreen = game.Downloads.GetCachedFileInfo("picture.png").Subscribe();

        game.Until(() => game.Cached("picture.png") is not null);
    }

    [Fact]
    public void ARefusedFileThatAStageThenFetchesNeedsNoMoreManifests()
    {
        host.Put("cards.json", "1", stage: 2);
        game.Reach(GameStage.Ftue);
        game.ExpectError("Possible asset etag mismatch");
        host.Tamper = (_, response) => response.StatusCode = 412;
        game.Downloads.QueueDownload("cards.json");
        game.Until(() => game.HasLogged("Possible asset etag mismatch"));

        host.Tamper = null;
        game.Reach(GameStage.MainGame);
        // Long enough for about three of the reads that a refused file causes once a minute. The
        // total of 3 shows that they ended when the stage fetched the file.
        game.Advance(200);

        Assert.Equal(3, host.ManifestRequests);
    }

    [Fact]
    public void AnEndlessAnswerIsRefusedBeforeItFillsTheMemory()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var address = $"http://{listener.LocalEndpoint}/";
        var answering = Task.Run(() =>
        {
            using var stream = listener.AcceptTcpClient().GetStream();
            // Without a Content-Length the answer lasts until the connection closes, so its size
            // cannot be refused in advance: the limit has to be applied while reading.
            stream.Write("HTTP/1.1 200 OK\r\n\r\n"u8);
            while (true)
                stream.Write(new byte[1 << 20]);
        });

        var error = Assert.Throws<HttpRequestException>(() =>
            game.Run(WebRequests.Send(new HttpRequestMessage(HttpMethod.Get, address)))
        );

        Assert.Contains("longer than 64 MB", error.Message);
        // The endless write fails only when the client closes the connection. A client that merely
        // stopped reading would leave it blocked, and this line would not be reached.
        Assert.Throws<IOException>(() => game.Run(answering));
    }

    [Fact]
    public void TheBackgroundDownloadGoesByPriorityAndGivesWayToWhatIsWantedNow()
    {
        host.Put("low", "1", priority: 0);
        host.Put("high", "1", priority: 5);
        host.Put("favoured", "1");
        host.Put("wanted", "1");
        host.Put("unwanted", "1");
        game.Reach(GameStage.Ftue);
        var (shop, collection) = (
            new AssetPrioritisationDefinition("shop"),
            new AssetPrioritisationDefinition("collection")
        );
        // "favoured" has no priority at the host, and one definition wants it deleted while the
        // other gives it 9. It is fetched all the same, before "high" with 5.
        shop.SetBackgroundPriority("favoured", 9);
        collection.SetAssetToDelete("favoured");
        game.Get<IAssetPrioritisationService>().RegisterPrioritisationObservable(Observable.Return(collection));
        game.Get<IAssetPrioritisationService>().RegisterPrioritisationObservable(Observable.Return(shop));

        game.Downloads.QueueDownload("wanted");
        game.Downloads.StartOptionalUpdatesDownload();
        game.Until(() => game.Downloads.OptionalUpdatesDownloaded == 1);

        // A priority of 0 is still fetched, though last. "unwanted" keeps the default of -1 and is
        // left out.
        Assert.Equal(["wanted", "favoured", "high", "low"], host.Downloads);
    }

    [Fact]
    public void ChecksGoOnAfterOneHasFailedAndEndWithTheApplication()
    {
        game.ExpectError("Unknown network error");
        game.Reach(GameStage.Last);
        // Makes the second check fail. The third must still take place and find new.json, and
        // after the service is disposed no fourth may reach the host.
        host.Tamper = (_, response) => response.StatusCode = 503;
        game.AwaitNextCheck();
        Assert.Equal(2, host.ManifestRequests);

        host.Tamper = null;
        host.Put("new.json", "1", stage: 1);
        game.AwaitNextCheck();
        Assert.Equal("1", game.Cached("new.json"));

        game.Get<AssetDownloadService>().Dispose();
        game.AwaitNextCheck();
        Assert.Equal(3, host.ManifestRequests);
    }

    [Fact]
    public void FilesThatAreWithdrawnStaleOrTamperedWithAreDeleted()
    {
        foreach (var name in new[] { "withdrawn", "kept", "tampered" })
            host.Put(name, "1", stage: 1);
        // Has no stage, so once deleted it is not fetched again as a required file. The two hours
        // below exceed its 3600 seconds.
        host.Put("stale", "1", staleTime: 3600);
        game.Reach(GameStage.Ftue);
        game.Downloads.QueueDownload("stale");
        game.Until(() => game.Cached("stale") is not null);

        host.Remove("withdrawn");
        File.WriteAllText(game.CachePath("tampered"), "12");
        game.Clock.Advance(TimeSpan.FromHours(2));
        game.Restart();
        game.Reach(GameStage.Ftue);

        Assert.Equal((null, null, "1"), (game.Cached("withdrawn"), game.Cached("stale"), game.Cached("tampered")));
        // "kept" was fetched once in both runs, so the restart replaced the altered file without
        // fetching its untouched neighbour.
        Assert.Single(host.Downloads, "kept");
    }

    [Fact]
    public void AKillAmongTheFirstDownloadsLeavesNoErrorAndNoScraps()
    {
        host.Put("cards.json", "1", stage: 1);
        game.Reach(GameStage.Ftue);
        var scrap = game.CachePath("tasks.json.0.partial");
        // Plants a half-written file by hand; the start after the kill has to remove it.
        File.WriteAllText(scrap, "{");

        game.Kill();
        game.Reach(GameStage.Ftue);

        Assert.Equal("1", game.Cached("cards.json"));
        Assert.False(File.Exists(scrap));
    }

    [Fact]
    public void AShippedCopyOfTheCurrentVersionSavesTheDownload()
    {
        using var shipped = new TempFolder();
        host.Put("cards.json", "1", stage: 1);
        // Only the list is written, not cards.json itself: the matching tag alone must be enough
        // to skip the download and to point at the shipped path.
        File.WriteAllText(
            shipped["Manifest.json"],
            new JSONService().SerialiseString(
                new
                {
                    FileEntries = new Dictionary<string, object>
                    {
                        ["cards.json"] = new { Etag = host.TagOf("cards.json") },
                    },
                }
            )
        );
        // The client's own folder comes first and the shipped one, read through a file address,
        // second. Both are initialised before the download service is given them.
        IAssetCache[] caches =
        [
            new FileAssetCache(game.CachePath("own"), new JSONService()),
            new WebRequestAssetCache(new Uri(shipped.Path).AbsoluteUri, new JSONService()),
        ];
        Array.ForEach(caches, cache => cache.Initialise());
        game.Downloads.Initialise(caches, inputBlocker: null);

        game.Reach(GameStage.Ftue);

        Assert.Empty(host.Downloads);
        Assert.Equal(
            shipped["cards.json"],
            game.Run(game.Downloads.GetCachedFileInfo("cards.json").FirstValue()).FilePath
        );
    }

    [Fact]
    public void NoNameFromAManifestReachesOutsideTheCache()
    {
        game.ExpectError("Skipping asset");
        var victim = game.CachePath("../savedata.sav");
        File.WriteAllText(victim, "precious");
        // A parent path, an absolute path, the cache's own list in other letters, which some file
        // systems treat as the same file, and a climb hidden behind a folder.
        string[] hostile = ["../savedata.sav", Path.GetFullPath(victim), "manifest.JSON", "a/../../savedata.sav"];
        // The cache's own list names the victim too. So three routes are tried: cleaning up at the
        // start, downloading by the host's manifest, and deleting on request.
        File.WriteAllText(game.CachePath("Manifest.json"), """{"FileEntries":{"../savedata.sav":{}}}""");
        Array.ForEach(hostile, name => host.Put(name, "hostile", stage: 1));

        game.Restart();
        game.Reach(GameStage.Ftue);
        game.Downloads.SetFilesToDelete(hostile);

        Assert.Empty(host.Downloads);
        Assert.Equal("precious", File.ReadAllText(victim));
        // An accepted name must resolve to exactly the cache folder plus that name. "a/a" does;
        // "a/../a" resolves to "/cache/a" and so must be refused, and so must the empty name,
        // which resolves to the folder itself.
        Gen.OneOf("..", ".", "/", "\\", "a", " ", "C:", "\0")
            .Array[0, 7]
            .Select(parts => string.Concat(parts))
            .Sample(
                name =>
                    !AssetFileNames.Accept(name)
                    || Path.GetFullPath(Path.Combine("/cache", name))
                        == Path.GetFullPath("/cache")
                            + Path.DirectorySeparatorChar
                            + name.Replace('/', Path.DirectorySeparatorChar),
                iter: 2000,
                threads: 1
            );
    }
}
