/*
 * Holds the banner's colours as plain values that can be set only during initialisation; one left
 * out keeps the default value of Colour.
 */
namespace QuillmoorGames.Velk.Game.Data;

/// <summary>The colours of the match screen's animated banner.</summary>
public sealed class BannerColours
{
    public Colour PlayerColour { get; init; }
    public Colour OpponentColour { get; init; }
    public Colour PlayerActionColour { get; init; }
    public Colour OpponentActionColour { get; init; }
    public Colour NeutralColour { get; init; }
    public Colour WarningColour { get; init; }
    public Colour NotificationColour { get; init; }
}
