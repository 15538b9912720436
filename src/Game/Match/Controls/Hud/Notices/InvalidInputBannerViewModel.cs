/*
 * Turns a refused input into a short banner. A model is built from a client error or from a server
 * text key, and both of those constructors set Show, while the parameterless one leaves it false.
 * Transition fills in the text and starts the timeline only for a model with Show set, but stores
 * whichever model came. OnModelChanged switches between two text controls, one for each source, so
 * that just one of them is active.
 */
using QuillmoorGames.Velk.Game.Localisation.Server;

namespace QuillmoorGames.Velk.Game.Match.Controls;

/// <summary>Why the client refused something that the player tried.</summary>
public enum InputError
{
    NotEnoughMana,
    InvalidCardSlot,
    AlreadyStaked,
    CannotSurrender,
    StakeNotAvailable,

    /// <summary>The raise did not reach the server.</summary>
    StakeLost,

    /// <summary>The round ended while the player could not reach the server.</summary>
    TooLate,
}

/// <summary>A refusal, in the client's words or the server's; an empty model shows nothing.</summary>
public sealed class InvalidInputBannerModel
{
    public InvalidInputBannerModel() { }

    public InvalidInputBannerModel(InputError errorType) => (ErrorType, Show) = (errorType, true);

    public InvalidInputBannerModel(string? serverLocId) => (ServerLocId, Show) = (serverLocId, true);

    public InputError ErrorType { get; }
    public string? ServerLocId { get; }
    public bool Show { get; }
}

/// <summary>Explains a refusal for a moment.</summary>
public sealed class InvalidInputBannerViewModel : AnimatedViewModel<InvalidInputBannerModel>
{
    public LocaliseText? locText;
    public ServerLocaliseText? serverLocaliseText;
    public TimelinePlayer? playableDirector;
    public LocalisedString? notEnoughManaString;
    public LocalisedString? alreadyStakedString;
    public LocalisedString? defaultInputErrorString;
    public LocalisedString? stakingUnavailableString;
    public LocalisedString? stakeLostString;
    public LocalisedString? tooLateString;

    protected override void OnModelChanged(InvalidInputBannerModel model)
    {
        // A null or empty key counts as no server text, so the client's text for ErrorType is
        // shown instead.
        var fromServer = !string.IsNullOrEmpty(model.ServerLocId);
        serverLocaliseText?.SetActive(fromServer);
        locText?.SetActive(!fromServer);
        if (fromServer)
            serverLocaliseText?.SetKey(model.ServerLocId);
        else
            locText?.Set(TextOf(model.ErrorType));
    }

    protected override Task Transition(InvalidInputBannerModel newModel)
    {
        if (newModel.Show)
        {
            OnModelChanged(newModel);
            // Stopped first, so that a refusal that comes while the last one is still on show
            // starts the timeline anew.
            playableDirector?.Stop();
            playableDirector?.Play();
        }
        StoreModel(newModel);
        return Task.CompletedTask;
    }

    /// <summary>
    /// InvalidCardSlot and CannotSurrender have no case here and get the default text, as would a
    /// new member of the enum until it is given one. The result is null where no string is
    /// assigned.
    /// </summary>
    LocalisedString? TextOf(InputError error) =>
        error switch
        {
            InputError.StakeNotAvailable => stakingUnavailableString,
            InputError.AlreadyStaked => alreadyStakedString,
            InputError.NotEnoughMana => notEnoughManaString,
            InputError.StakeLost => stakeLostString,
            InputError.TooLate => tooLateString,
            _ => defaultInputErrorString,
        };
}
