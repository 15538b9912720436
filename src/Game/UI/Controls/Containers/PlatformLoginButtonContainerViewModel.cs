/*
 * Feeds a list of sign-in buttons, from a ready list or from a single button with a login flag.
 */
namespace QuillmoorGames.Velk.Game.UI.Controls.Containers;

/// <summary>The sign-in buttons of the platforms on offer.</summary>
public sealed class PlatformLoginButtonContainerModel : BaseContainerModel<PlatformLoginButtonModel>
{
    public PlatformLoginButtonContainerModel(List<PlatformLoginButtonModel>? models = null) => Models = models;

    public PlatformLoginButtonContainerModel(PlatformLoginButtonModel? model, bool loggingIn)
    {
        // Both values are set together or not at all: with a null model, LoggingIn stays false
        // whatever was passed.
        if (model is not null)
            (Models, LoggingIn) = ([model], loggingIn);
    }

    public bool LoggingIn { get; }
}

/// <summary>A list of sign-in buttons.</summary>
public sealed class PlatformLoginButtonContainerViewModel
    : BaseContainerViewModel<PlatformLoginButtonViewModel, PlatformLoginButtonContainerModel, PlatformLoginButtonModel>;
