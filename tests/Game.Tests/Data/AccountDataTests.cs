/*
 * Checks when and how account data reaches the server's storage, with a scripted connection in
 * place of the network. The constructor connects and finishes loading before a test starts, and
 * the storage is empty at that point. A test then changes the account, advances the engine's clock
 * past the ten-second wait and looks at the storage, either raw or through Stored.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.Data;

namespace QuillmoorGames.Velk.Game.Tests.Data;

public sealed class AccountDataTests : IDisposable
{
    readonly ScriptedConnection server = new();
    readonly TestEngine engine;
    readonly IMiscAccountDataService account;

    public AccountDataTests()
    {
        engine = new(bindings =>
        {
            bindings.Install(new DataInstaller()).Instance(server.Connection);
            bindings.Instance(Stub.Of<IErrorService>());
        });
        server.Connected.Value = true;
        account = engine.Get<IMiscAccountDataService>();
        engine.Run(account.Load().FirstValue());
    }

    /// <summary>
    /// Throws when nothing has been written under the key, so reading it also proves that a save
    /// took place.
    /// </summary>
    AccountData Stored =>
        JsonConvert.DeserializeObject<AccountData>(server.Storage[MiscAccountDataService.StorageKey].Value)!;

    public void Dispose() => engine.Dispose();

    [Fact]
    public void ChangesAreWrittenTenSecondsAfterTheLast()
    {
        // The change comes at 5 seconds. At 14 only nine have passed since then and nothing is
        // stored; at 15.2 the ten seconds are over. The wait thus counts from the change and not
        // from the load.
        engine.Advance(5);
        account.SetTimelinePlayed("intro");
        engine.Advance(9);
        Assert.Empty(server.Storage);

        engine.Advance(1.2);

        Assert.Equal(
            """{"SeenInAppMessages":[],"TimelinesPlayed":["intro"],"ShowHiddenCards":false,"SeenCards":[]}""",
            server.Storage["miscsavedata"].Value
        );
    }

    [Fact]
    public void AWaitingSaveIsDroppedOnceTheAccountIsDeleted()
    {
        account.SeeCard("a");
        server.Calls.Answer(nameof(server.Connection.GetSession), _ => null);

        engine.Advance(11);

        Assert.Empty(server.Storage);
    }

    [Fact]
    public void AChangeMadeDuringASlowSaveIsNotLost()
    {
        server.Before = _ => Wait.Seconds(15);
        engine.Advance(11);
        account.SeeCard("late");

        // Long enough for a write of 15 seconds, a wait of ten and another write of 15, which make
        // 40.
        engine.Advance(45);

        Assert.Equal(["late"], Stored.SeenCards);
    }

    [Fact]
    public void AConflictWithAnotherDeviceKeepsBothSides()
    {
        engine.ExpectError("version check failed");
        // This version appears after the account was loaded, so the first write does not match it
        // and is rejected. The 21 seconds leave room for a second attempt after the first ten,
        // which must merge the stored data with the local card.
        server.Storage["miscsavedata"] = ("{SeenCards: ['theirs'], TimelinesPlayed: ['intro']}", "v7");
        account.SeeCard("mine");

        engine.Advance(21);

        Assert.Equal(["mine", "theirs"], Stored.SeenCards);
        Assert.True(account.HasPlayedTimeline("intro"));
    }

    [Fact]
    public void ASaveThatFailedOfflineIsRepeatedOnReconnection()
    {
        engine.ExpectError("offline");
        server.Connected.Value = false;
        server.Before = _ => server.Connected.Value ? Task.CompletedTask : throw new IOException("offline");
        account.SeeCard("a");
        engine.Advance(30);

        // No further change is made from here on, so the write can only come from the card seen
        // while offline.
        server.Connected.Value = true;
        engine.Advance(10.2);

        Assert.Equal(["a"], Stored.SeenCards);
    }
}
