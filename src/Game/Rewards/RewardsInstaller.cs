namespace QuillmoorGames.Velk.Game.Rewards;

/// <summary>Binds the applying of rewards ahead of the server.</summary>
public sealed class RewardsInstaller : IInstaller
{
    public void Install(Bindings bindings)
    {
        bindings.Single<DummyRewardHandlerService>();
        bindings.Single<OwnedRewards>();
    }
}
