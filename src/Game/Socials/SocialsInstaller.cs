namespace QuillmoorGames.Velk.Game.Socials;

/// <summary>Binds the social media links.</summary>
public sealed class SocialsInstaller : IInstaller
{
    public void Install(Bindings bindings) => bindings.Single<SocialService>();
}
