/*
 * Checks how awarded bundles become reward screens. Queue puts a command into one of the rig's
 * lists and signals the change; the sequence service then pushes a screen, whose parameters the
 * tests read back through LastScreen and Shown. Commands play one after another, so several tests
 * queue a second one to see when its turn comes. The last test takes the local route instead,
 * where rewards are applied and revealed without a command.
 */
using Games.Quillmoor.Navigation;
using Nakama;
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.Cosmetics;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Localisation.Server;
using QuillmoorGames.Velk.Game.Network;
using QuillmoorGames.Velk.Game.Rewards;
using QuillmoorGames.Velk.Game.UI.FlyingObjects;

namespace QuillmoorGames.Velk.Game.Tests.Progression;

public sealed class RewardTests : IDisposable
{
    const string OneCard = """{"cards":{"A:V":1}}""";

    readonly FeatureRig rig = new();
    readonly IAwardedBundleService sequences;

    public RewardTests()
    {
        // Only A and B exist as cards, which is what makes Retired an unknown one below.
        rig.Deliver("card-data.json", """{"A":{"id":"A","name":"Smith","rarity":"legendary"},"B":{"id":"B"}}""");
        sequences = rig.Get<IAwardedBundleService>();
        rig.Connect();
    }

    /// <summary>
    /// Looked up afresh at each read, so it follows the newest push. It throws if no screen has
    /// been pushed yet.
    /// </summary>
    Parameters LastScreen => (Parameters)rig.Calls<INavigationService>("PushState")[^1][1]!;
    List<SingleRewardData> Shown => LastScreen.GetParam<List<SingleRewardData>>("BundleRewards")!;

    public void Dispose() => rig.Dispose();

    [Fact]
    public void GrantedRewardsShowCardsFirstAndSkipUnknownOnes()
    {
        // The JSON lists cosmetics, currencies and cards, but the screen has to show cards,
        // currencies and then cosmetics. Retired:V is dropped for want of card data, and A:V
        // splits into card A and variant V.
        Queue(
            rig.Commands,
            "1",
            """{"cosmetics":{"card_back":{"BACK":true}},"currencies":{"GEMS":50,"COINS":10},"cards":{"Retired:V":1,"A:V":2,"B":1}}"""
        );

        Assert.Equal(["A", "B", "GEMS", "COINS", "BACK"], Shown.Select(reward => reward.Id));
        Assert.Equal("V", Shown[0].CardInstance?.VariantId);
        Assert.Equal(
            "<color=#FF0000FF>(Legendary)</color> <style=\"Name In Paragraph\">Smith</style> x2",
            Shown[0].Description
        );
    }

    [Fact]
    public void AnImmediateCommandShowsOnceAndLeavesItsOwnQueue()
    {
        Queue(rig.ImmediateCommands, "1", OneCard);
        rig.Advance(6);
        Queue(rig.Commands, "2", OneCard);
        Assert.Single(rig.PushedRoutes);

        // Command 1 came from the immediate queue, yet its end is reported with immediate: false.
        // It must leave that queue all the same, and only then is 2 shown.
        sequences.RewardSequenceFinished("1", immediate: false);

        Assert.Empty(rig.ImmediateCommands);
        Assert.Equal("2", LastScreen["UICommandId"]);
    }

    [Theory]
    [InlineData("""{"story_sequences":{"intro":true}}""")]
    [InlineData("not json")]
    public void ACommandWithNothingToShowDoesNotBlockTheNext(string content)
    {
        rig.ExpectError("JsonReaderException");
        // Added without a signal, so both commands are waiting when Queue announces the second.
        rig.Commands.Add(FeatureRig.Notification("1", "bundle_awarded", content));
        Queue(rig.Commands, "2", OneCard);

        Assert.Equal("2", LastScreen["UICommandId"]);
    }

    [Fact]
    public void ALateFlightDoesNotEndTheNextSequence()
    {
        Stub.For(rig.Get<IFlyingObjectsService>())
            .Answer("IsFlyingObjectReward", call => call[0] is SingleRewardData { RewardType: RewardType.Currency });
        Queue(rig.Commands, "1", """{"currencies":{"GEMS":5,"COINS":5}}""");
        Queue(rig.Commands, "2", OneCard);
        Assert.Empty(rig.PushedRoutes);

        // Runs the landing callbacks of command 1 one after the other. Together they may complete
        // one command only, and the sequence of 2 must still be playing afterwards.
        foreach (var flight in rig.Calls<IFlyingObjectsService>("SpawnFlyingObjects"))
            ((Action)flight[2]!)();

        Assert.Single(rig.Calls<IUiCommandService>("CompleteUICommand"));
        Assert.Single(rig.PushedRoutes);
        Assert.True(sequences.CurrentlyPlayingRewardsSequence.Current());
    }

    [Fact]
    public void LocalRewardsReachTheHoldingsAndAreRevealedAtOnce()
    {
        Stub.For(rig.Get<IServerLocalisationService>()).Answer("GetString", call => $"{call[0]} in words");
        rig.Own("A/a1");
        rig.Update("cosmetic", """{"avatar":{"FOX":{"id":"FOX"}}}""");
        // Experience does not appear among the shown rewards but in XpChanges, where only the 25
        // for the owned card A has an entry; the 5 for B leave none.
        var bundle = WireJson.Require<BundleVisual>(
            """{"items":[{"type":"card","id":"B:V","count":1},{"type":"currency","id":"GEMS","count":100},{"type":"avatar","id":"FOX"},{"type":"specific_card_experience","id":"A","count":25},{"type":"specific_card_experience","id":"B","count":5}]}"""
        );

        Assert.True(rig.Get<IDummyRewardHandlerService>().ConvertToRewards(bundle.Items, null));

        Assert.Equal(["FOX", "GEMS", "B"], Shown.Select(reward => reward.Id));
        Assert.Equal("GEMS in words", Shown[1].Name);
        Assert.Equal(25, LastScreen.GetParam<Dictionary<string, CardXpGain>>("XpChanges")!.Single().Value.NextXp);
        Assert.Equal("V", rig.Get<ICardCollectionService>().GetCardFromCardId("B").CardInstance?.VariantId);
        Assert.Equal(1, rig.Badge("card_collection"));
        Assert.True(rig.Get<ICosmeticsService>().GetCosmetic(CosmeticType.Avatar, "FOX")?.Unlocked);
    }

    void Queue(List<IApiNotification> queue, string id, string content)
    {
        // The signal has to follow the addition, or listeners would look at a list without the new
        // command.
        queue.Add(FeatureRig.Notification(id, "bundle_awarded", content));
        rig.CommandsChanged.OnNext(Unit.Default);
    }
}
