/*
 * Sends storage requests from signed-in players to a real local server, to pin down version
 * checks, ownership, listing and paging. xUnit builds the class anew for each test, so each has
 * its own server and data, and disposing of the host also fails the test if the server reported a
 * fault. TestPlayer.Write returns the stored version, which later writes and deletes hand back,
 * and ShouldBeRefused checks the requests that must fail.
 */
using Nakama;
using QuillmoorGames.Velk.LocalServer.Storage;

namespace QuillmoorGames.Velk.LocalServer.Tests;

public sealed class StorageTests : IAsyncDisposable
{
    const string VersionCheck = "Storage write rejected - version check failed";
    const string NotDeleted = "Storage delete rejected - not found, version check failed, or permission denied.";
    const string GameModes = "game_rules_hostile_takeover";

    readonly TestServer host = new();

    public ValueTask DisposeAsync() => host.DisposeAsync();

    [Fact]
    public async Task WritesAndDeletesAreCheckedAgainstTheStoredVersion()
    {
        var player = await host.SignIn();
        // Deletes "a" at the given version in one request, together with other keys that carry no
        // version.
        Task Delete(string version, params string[] others) =>
            player.Client.DeleteStorageObjectsAsync(
                player.Session,
                [
                    new StorageObjectId
                    {
                        Collection = "notes",
                        Key = "a",
                        Version = version,
                    },
                    .. others.Select(key => new StorageObjectId { Collection = "notes", Key = key }),
                ]
            );

        // The version "*" lets a write through only while the object does not exist, so this one
        // succeeds and the same write again is refused.
        var first = await player.Write("notes", "a", """{"n":1}""", "*");
        await player.Write("notes", "a", """{"n":2}""", "*").ShouldBeRefused(VersionCheck);
        var second = await player.Write("notes", "a", """{"n":3}""", first);
        await player.Write("notes", "a", """{"n":4}""", first).ShouldBeRefused(VersionCheck);
        await Delete(first).ShouldBeRefused(NotDeleted);
        // The version of "a" is right here, but one missing key refuses the whole request; the
        // read below still finds 3, so nothing was deleted in part.
        await Delete(second, "missing").ShouldBeRefused(NotDeleted);
        Assert.Equal(3, (await player.Read("notes", "a", player.Id)).Int("n"));

        await Delete(second);
        Assert.Null(await player.Read("notes", "a", player.Id));
        await Delete(second).ShouldBeRefused(NotDeleted);
    }

    [Fact]
    public async Task NoPlayerReachesAnothersObjectsOrWritesTheServers()
    {
        var (player, snoop) = (await host.SignIn(), await host.SignIn());
        await player.Write("notes", "a", "{}");

        Assert.Null(await snoop.Read("notes", "a", player.Id));
        // The read gives null for an object hidden from the caller just as for one that does not
        // exist, so a refusal to read does not show as an error.
        Assert.Null(await snoop.Read("player_data", "user_challenge", player.Id));
        Assert.Empty(
            (await snoop.Client.ListUsersStorageObjectsAsync(snoop.Session, "player_decks", player.Id, 100)).Objects
        );
        await snoop.Write("player_data", "user_challenge", "{}").ShouldBeRefused("permission denied");
    }

    [Fact]
    public async Task AListHoldsTheObjectsOfItsOwnerOrWhatAnybodyHasMadePublic()
    {
        var (player, stranger) = (await host.SignIn(), await host.SignIn());
        await player.Write(GameModes, "ranked", "{}");
        await stranger.Write(GameModes, "secret", "{}");
        await stranger.Write(GameModes, "ranked", "{}", isPublic: true);

        Assert.Equal([player.Id], await OwnersListed(player.Id));
        Assert.Equal([stranger.Id], await OwnersListed(stranger.Id));
        Assert.Equal([ObjectStore.Server], await OwnersListed(ObjectStore.Server));
        // With an empty owner only public objects are listed, so the caller's own private "ranked"
        // is absent, as is the stranger's "secret".
        Assert.Equal([ObjectStore.Server, stranger.Id], await OwnersListed(""));

        // The library names the caller when it is given no owner.
        var own = await player.Client.ListStorageObjectsAsync(player.Session, GameModes, 100);
        Assert.Equal([player.Id], own.Objects.Select(found => found.UserId));

        // Asks for one object a page and follows the cursor until it is null, so each expected
        // owner above also proves that the pages join up without gaps or repeats.
        async Task<IEnumerable<string>> OwnersListed(string owner, string? cursor = null)
        {
            var page = await player.Client.ListUsersStorageObjectsAsync(player.Session, GameModes, owner, 1, cursor);
            var owners = page.Objects.Select(found => found.UserId);
            return page.Cursor is null ? owners : owners.Concat(await OwnersListed(owner, page.Cursor));
        }
    }

    [Fact]
    public async Task AListComesInPagesAndTheLastHasNoCursor()
    {
        var player = await host.SignIn();

        var first = await player.Client.ListUsersStorageObjectsAsync(player.Session, "player_decks", player.Id, 2);
        var last = await player.Client.ListUsersStorageObjectsAsync(
            player.Session,
            "player_decks",
            player.Id,
            2,
            first.Cursor
        );

        // A new player has three decks, so pages of two hold two and one; counting distinct keys
        // would expose a deck that came on both pages.
        Assert.Equal(3, first.Objects.Concat(last.Objects).DistinctBy(deck => deck.Key).Count());
        Assert.Null(last.Cursor);
    }
}
