/*
 * Draws the interface's icons from SVG path data and keeps each as a sprite in a static property.
 * A property hands its outlines to Draw, which strokes them in white, fills the solid ones as
 * well, and names the sprite after the property. Contains and NameOf later read that name to tell
 * an icon from another sprite and to recover the property's name. Renaming a property thus changes
 * what NameOf returns. Coordinates run from 0 to GridSize, with y pointing down.
 */
using System.Runtime.CompilerServices;

namespace QuillmoorGames.Velk.Scenes;

/// <summary>White line icons of one weight, drawn on a square grid and tinted where they are used.</summary>
public static class Icons
{
    /// <summary>
    /// Emblems paints on this grid too, so a change here would put its drawings out of place along
    /// with the icons.
    /// </summary>
    internal const float GridSize = 24;
    /// <summary>
    /// The stroke's width in grid units. Half of it, 0.95, falls on each side of a line, so a line
    /// closer than that to the edge of the grid runs over it.
    /// </summary>
    const float Weight = 1.9f;
    /// <summary>
    /// Draw puts this before the property's name, and the two methods at the end look for it. The
    /// space belongs to it and is cut off with the rest.
    /// </summary>
    const string NamePrefix = "Icon ";

    /// <summary>
    /// An open path is enough for a chevron: the round caps and joins of the stroke finish its ends
    /// and its corner.
    /// </summary>
    public static Sprite Back { get; } = Draw("M14.5 4.5L7 12L14.5 19.5");
    public static Sprite Forward { get; } = Draw("M9.5 4.5L17 12L9.5 19.5");
    public static Sprite Up { get; } = Draw("M4.5 15.5L12 8L19.5 15.5");
    public static Sprite Down { get; } = Draw("M4.5 8.5L12 16L19.5 8.5");
    public static Sprite ArrowRight { get; } = Draw("M4 12H20M13.5 5.5L20 12L13.5 18.5");
    public static Sprite ArrowDown { get; } = Draw("M12 4V20M5.5 13.5L12 20L18.5 13.5");
    public static Sprite Upgrade { get; } = Draw("M5.5 11.5L12 5L18.5 11.5M5.5 19L12 12.5L18.5 19");
    public static Sprite Close { get; } = Draw("M5.5 5.5L18.5 18.5M18.5 5.5L5.5 18.5");
    public static Sprite Tick { get; } = Draw("M4 13L9.5 18.5L20 6");
    public static Sprite Plus { get; } = Draw("M12 4.5V19.5M4.5 12H19.5");
    public static Sprite Minus { get; } = Draw("M4.5 12H19.5");
    public static Sprite Menu { get; } = Draw("M4 6H20M4 12H20M4 18H20");

    /// <summary>
    /// The second part of the path is the hole, written as two half circles because one SVG arc
    /// can't close on its own start. It begins at the left end: 9.2 plus the radius of 2.8 gives
    /// the centre, 12. The other circles here are written in the same way.
    /// </summary>
    public static Sprite Settings { get; } =
        Draw(
            "M9.7 5.4L10.0 2.5L14.0 2.5L14.3 5.4L16.6 6.7L19.2 5.5L21.2 9.0L18.9 10.7L18.9 13.3L21.2 15.0L19.2 18.5L16.6 17.3L14.3 18.6L14.0 21.5L10.0 21.5L9.7 18.6L7.4 17.3L4.8 18.5L2.8 15.0L5.1 13.3L5.1 10.7L2.8 9.0L4.8 5.5L7.4 6.7ZM9.2 12a2.8 2.8 0 1 0 5.6 0a2.8 2.8 0 1 0 -5.6 0Z"
        );
    /// <summary>
    /// The handle starts just outside the ring, about 7.2 from its centre against a radius of 6.8.
    /// The thickness of the two strokes joins them.
    /// </summary>
    public static Sprite Search { get; } =
        Draw("M3.5 10.3a6.8 6.8 0 1 0 13.6 0a6.8 6.8 0 1 0 -13.6 0ZM15.4 15.4L20.7 20.7");
    public static Sprite Filter { get; } = Draw("M3.5 4.5H20.5L14 12.5V18L10 20.5V12.5Z");
    public static Sprite Sort { get; } = Draw("M7 4.5V19.5M3.5 16L7 19.5L10.5 16M13 6H21M14 11.5H19.5M15 17H18");
    public static Sprite Edit { get; } = Draw("M4 20L5 15L16 4L20 8L9 19ZM13.3 6.7L17.3 10.7");
    public static Sprite Copy { get; } =
        Draw("M10.5 8.5h8q2 0 2 2v8q0 2 -2 2h-8q-2 0 -2 -2v-8q0 -2 2 -2ZM15.5 5V3.5H5.5Q3.5 3.5 3.5 5.5V15.5H5");
    public static Sprite Paste { get; } =
        Draw("M8.5 5H5V21H19V5H15.5M9.5 2.8h5q1 0 1 1v2.4q0 1 -1 1h-5q-1 0 -1 -1v-2.4q0 -1 1 -1ZM9 12H15M9 16H13");
    public static Sprite Bin { get; } = Draw("M4 6.5H20M9 6V3.5H15V6M6 7L7 20.5H17L18 7M10.2 11V16.5M13.8 11V16.5");
    public static Sprite Undo { get; } = Draw("M8.5 4L3.8 8.7L8.5 13.4M4 8.7H14.5A5.6 5.6 0 0 1 14.5 20H8");
    public static Sprite Refresh { get; } = Draw("M19.6 9A8.2 8.2 0 1 0 20 13.6M20.3 3.8V9.2H14.9");
    public static Sprite Share { get; } =
        Draw(
            "M3 12a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0 -5 0ZM15.5 5.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0 -5 0ZM15.5 18.5a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0 -5 0ZM7.9 10.8L15.6 6.7M7.9 13.2L15.6 17.3"
        );
    public static Sprite External { get; } = Draw("M10 5H4.5V19.5H19V14M14 3.8H20.2V10M20 4L11.5 12.5");
    public static Sprite Download { get; } = Draw("M12 3.5V15M7 10.5L12 15.5L17 10.5M4 16.5V20.5H20V16.5");
    public static Sprite Exit { get; } = Draw("M10 4H4.5V20H10M9.5 12H20.5M16.3 7.6L20.7 12L16.3 16.4");
    /// <summary>
    /// Solid shapes are stroked as well as filled, so the triangle comes out 0.95 larger all round,
    /// with rounded corners.
    /// </summary>
    public static Sprite Play { get; } = Draw(solid: "M8 5L19 12L8 19Z");
    /// <summary>
    /// The bars are written 2 wide and come out 3.9 wide with their stroke, while the gap between
    /// them shrinks from 6 to 4.1. Allow for that when spacing solid shapes.
    /// </summary>
    public static Sprite Pause { get; } = Draw(solid: "M7 5.5H9V18.5H7ZM15 5.5H17V18.5H15Z");
    public static Sprite Skip { get; } = Draw("M19 5V19", solid: "M5.5 6L14 12L5.5 18Z");

    /// <summary>
    /// The dot of the letter is a line only 0.01 long. Its round caps make it a dot as wide as the
    /// stroke; without any length it might not be drawn.
    /// </summary>
    public static Sprite Info { get; } =
        Draw("M2.7 12a9.3 9.3 0 1 0 18.6 0a9.3 9.3 0 1 0 -18.6 0ZM12 11.3V16.6M12 7.7h0.01");
    public static Sprite Help { get; } =
        Draw(
            "M2.7 12a9.3 9.3 0 1 0 18.6 0a9.3 9.3 0 1 0 -18.6 0ZM9.2 9.6C9.2 6.2 14.8 6.2 14.8 9.5C14.8 11.6 12 11.5 12 13.6M12 17h0.01"
        );
    public static Sprite Warning { get; } = Draw("M12 3.3L21.8 20.2H2.2ZM12 9.6V13.8M12 17h0.01");
    /// <summary>
    /// The shackle ends at 10.3, a little above the body's top edge at 10.5, and the strokes
    /// overlap there.
    /// </summary>
    public static Sprite Lock { get; } =
        Draw(
            "M7 10.5h10q2 0 2 2v6.5q0 2 -2 2h-10q-2 0 -2 -2v-6.5q0 -2 2 -2ZM8 10.3V7.3A4 4 0 0 1 16 7.3V10.3M12 14.7V16.8"
        );
    public static Sprite Clock { get; } =
        Draw("M2.7 12a9.3 9.3 0 1 0 18.6 0a9.3 9.3 0 1 0 -18.6 0ZM12 6.8V12L15.6 14.3");
    public static Sprite Hourglass { get; } =
        Draw("M6 3H18M6 21H18M7.5 3C7.5 11 16.5 13 16.5 21M16.5 3C16.5 11 7.5 13 7.5 21");
    /// <summary>
    /// The lids are curves whose control points lie outside the grid, at -0.5 and 24.5. A quadratic
    /// curve goes only halfway to its control point, so the lids turn at 5.75 and 18.25.
    /// </summary>
    public static Sprite Eye { get; } =
        Draw("M2.3 12Q12 -0.5 21.7 12Q12 24.5 2.3 12ZM9.4 12a2.6 2.6 0 1 0 5.2 0a2.6 2.6 0 1 0 -5.2 0Z");
    public static Sprite Bell { get; } =
        Draw("M4.5 17.5Q6.5 15 6.5 10A5.5 5.8 0 0 1 17.5 10Q17.5 15 19.5 17.5ZM10.3 20.8H13.7M12 2.5V4");
    public static Sprite Mail { get; } =
        Draw("M5 5h14q2 0 2 2v10q0 2 -2 2h-14q-2 0 -2 -2v-10q0 -2 2 -2ZM3.8 7L12 13.3L20.2 7");
    public static Sprite Sound { get; } =
        Draw("M3.5 9.3H7L12 5V19L7 14.7H3.5ZM15.5 9Q17.7 12 15.5 15M18.4 6Q23 12 18.4 18");
    /// <summary>
    /// The loudspeaker is the same outline as in Sound. Change both together, or the picture jumps
    /// when one replaces the other.
    /// </summary>
    public static Sprite Muted { get; } = Draw("M3.5 9.3H7L12 5V19L7 14.7H3.5ZM16 9.5L21 14.5M21 9.5L16 14.5");
    public static Sprite Music { get; } =
        Draw(
            "M9 17.5V5.5L19.5 3.5V15.5M3.8 17.8a2.6 2.6 0 1 0 5.2 0a2.6 2.6 0 1 0 -5.2 0ZM14.3 15.8a2.6 2.6 0 1 0 5.2 0a2.6 2.6 0 1 0 -5.2 0Z"
        );
    public static Sprite Chat { get; } =
        Draw("M6 4.5H18Q20.5 4.5 20.5 7V13.5Q20.5 16 18 16H11.5L7 20V16H6Q3.5 16 3.5 13.5V7Q3.5 4.5 6 4.5Z");
    public static Sprite Person { get; } =
        Draw("M7.9 7.7a4.1 4.1 0 1 0 8.2 0a4.1 4.1 0 1 0 -8.2 0ZM4.5 20.5C4.5 13 19.5 13 19.5 20.5");
    /// <summary>
    /// The person behind is only half drawn: an open arc for the head and one curve for the
    /// shoulder, so that no line crosses the figure in front.
    /// </summary>
    public static Sprite People { get; } =
        Draw(
            "M5.6 8.3a3.4 3.4 0 1 0 6.8 0a3.4 3.4 0 1 0 -6.8 0ZM2.7 19.7C2.7 13.5 15.3 13.5 15.3 19.7M15.7 5.2A3.4 3.4 0 0 1 15.7 11.4M18 15.2Q21.3 16.4 21.3 19.7"
        );

    public static Sprite Home { get; } =
        Draw("M3 11.5L12 3.5L21 11.5M5.5 10V20.5H9.8V16A2.2 2.2 0 0 1 14.2 16V20.5H18.5V10");
    public static Sprite Shop { get; } =
        Draw(
            "M5 4H19L21 9.3A3 2.6 0 0 1 15 9.3A3 2.6 0 0 1 9 9.3A3 2.6 0 0 1 3 9.3ZM5 12.3V20.5H19V12.3M10 20V16H14V20"
        );
    public static Sprite Card { get; } =
        Draw("M7.5 2.8h9q2 0 2 2v14.4q0 2 -2 2h-9q-2 0 -2 -2v-14.4q0 -2 2 -2Z", solid: "M12 9.2L14 12L12 14.8L10 12Z");
    /// <summary>
    /// The card behind is an open line that stops where the front card begins, since strokes don't
    /// hide one another.
    /// </summary>
    public static Sprite Cards { get; } =
        Draw(
            "M10.6 3L21 5.3L17.7 20.8L7.3 18.5ZM6.7 6L2.7 7.2L4.8 15",
            solid: "M14.6 10L15.4 12.2L13.7 13.8L12.9 11.6Z"
        );
    public static Sprite Deck { get; } = Draw("M12 3.3L21 8L12 12.7L3 8ZM3 12.3L12 17L21 12.3M3 16.4L12 21.1L21 16.4");
    public static Sprite Pack { get; } =
        Draw(
            "M6 3L8 4.3L10 3L12 4.3L14 3L16 4.3L18 3V21L16 19.7L14 21L12 19.7L10 21L8 19.7L6 21Z",
            solid: "M12 9.5L13.8 12L12 14.5L10.2 12Z"
        );
    public static Sprite News { get; } =
        Draw(
            "M7 4H20.5V17.5Q20.5 20 18 20H5.3Q3 20 3 17.5V10H7M7 4V17.7Q7 20 5.3 20M11 8.3H16.7M11 12H16.7M11 15.7H14.5"
        );
    public static Sprite Book { get; } =
        Draw("M12 6.5Q8 3.5 3 5V18.7Q8 17.3 12 20.2Q16 17.3 21 18.7V5Q16 3.5 12 6.5V20");
    /// <summary>
    /// The third row has a dot in place of a tick. Its radius is 0.5, and the stroke brings it to
    /// 1.45.
    /// </summary>
    public static Sprite Tasks { get; } =
        Draw(
            "M3.5 6.3L5.3 8L8.3 4.5M3.5 13L5.3 14.7L8.3 11.2M12 6.5H20.5M12 13H20.5M12 19.3H20.5",
            solid: "M5.1 19.3a0.5 0.5 0 1 0 1 0a0.5 0.5 0 1 0 -1 0Z"
        );
    public static Sprite Map { get; } = Draw("M3 6.3L9 4L15 6.3L21 4V17.7L15 20L9 17.7L3 20ZM9 4.3V17.5M15 6.5V19.7");
    public static Sprite Flag { get; } = Draw("M5.5 21V3.5M5.5 4.5H19.5L16.3 9L19.5 13.5H5.5");

    public static Sprite StarFilled { get; } =
        Draw(solid: "M12.0 3.2L14.6 9.2L21.1 9.8L16.3 14.2L17.6 20.6L12.0 17.3L6.4 20.6L7.7 14.2L2.9 9.8L9.4 9.2Z");
    public static Sprite Heart { get; } =
        Draw("M12 20.5C6 16 3 12.8 3 9A4.7 4.7 0 0 1 12 7A4.7 4.7 0 0 1 21 9C21 12.8 18 16 12 20.5Z");
    /// <summary>
    /// The outline is that of Heart, given as a solid. Both are stroked alike, so the two have the
    /// same outer edge and can take each other's place without a shift.
    /// </summary>
    public static Sprite HeartFilled { get; } =
        Draw(solid: "M12 20.5C6 16 3 12.8 3 9A4.7 4.7 0 0 1 12 7A4.7 4.7 0 0 1 21 9C21 12.8 18 16 12 20.5Z");
    public static Sprite Crown { get; } = Draw("M4.7 16.5L3 6.5L8.3 10.7L12 4L15.7 10.7L21 6.5L19.3 16.5ZM5 20.2H19");
    public static Sprite Trophy { get; } =
        Draw(
            "M7 3.5H17V9A5 5.5 0 0 1 7 9ZM7 5.5H3.3Q3.3 10.7 7.3 11M17 5.5H20.7Q20.7 10.7 16.7 11M12 14.7V20M7.7 20.5H16.3"
        );
    public static Sprite Medal { get; } =
        Draw(
            "M6.2 15a5.8 5.8 0 1 0 11.6 0a5.8 5.8 0 1 0 -11.6 0ZM8.5 10L5 3H9.5L12 8L14.5 3H19L15.5 10",
            solid: "M11 15a1 1 0 1 0 2 0a1 1 0 1 0 -2 0Z"
        );
    public static Sprite Podium { get; } = Draw("M9 20V5.5H15V20M9 10.5H3V20H21V13.5H15");
    public static Sprite Chest { get; } =
        Draw("M3 20V9.5Q3 4.5 8 4.5H16Q21 4.5 21 9.5V20ZM3 11.5H10M14 11.5H21M10 9.5H14V14.7H10Z");
    public static Sprite Gift { get; } =
        Draw("M3.5 8H20.5V12H3.5ZM5.2 12V20.5H18.8V12M12 8V20.5M12 7.7C10 1 3.5 5 8.5 7.8M12 7.7C14 1 20.5 5 15.5 7.8");
    public static Sprite Key { get; } =
        Draw("M3.3 16.3a4.2 4.2 0 1 0 8.4 0a4.2 4.2 0 1 0 -8.4 0ZM10.6 13.2L20 3.8M16.7 7.3L19.7 10.3");
    public static Sprite Sparkles { get; } =
        Draw("M10 5Q11 12 18 13Q11 14 10 21Q9 14 2.5 13Q9 12 10 5ZM18.5 3V8M16 5.5H21");

    /// <summary>
    /// The lines are the crossed blades and their guards. The solids lie along the upper part of
    /// the blades and make them broader there than the plain stroke.
    /// </summary>
    public static Sprite Swords { get; } =
        Draw(
            "M4 4L20 20M20 4L4 20M13.7 19.3L19.3 13.7M4.7 13.7L10.3 19.3",
            solid: "M3.7 3.7L6.3 4.8L14.6 13.4L13.4 14.6L4.8 6.3ZM20.3 3.7L17.7 4.8L9.4 13.4L10.6 14.6L19.2 6.3Z"
        );
    public static Sprite Shield { get; } = Draw("M12 2.8L20 5.5V12Q20 18 12 21.3Q4 18 4 12V5.5Z");
    /// <summary>
    /// The control points at -1 and 25 lie off the grid, but the curves they pull stay within it,
    /// at about 3.5 and 20.5. The eyes are solids, since a ring of this size would be closed up by
    /// its own stroke.
    /// </summary>
    public static Sprite Skull { get; } =
        Draw(
            "M8 21V17.3C-1 12.5 5 3 12 3C19 3 25 12.5 16 17.3V21ZM12 18.7V20.7",
            solid: "M7.8 11.3a1 1 0 1 0 2 0a1 1 0 1 0 -2 0ZM14.2 11.3a1 1 0 1 0 2 0a1 1 0 1 0 -2 0Z"
        );
    public static Sprite Drop { get; } =
        Draw("M12 2.8C14.5 6.7 19 10.3 19 14.3A7 7 0 0 1 5 14.3C5 10.3 9.5 6.7 12 2.8Z");
    public static Sprite Target { get; } =
        Draw(
            "M4.7 12a7.3 7.3 0 1 0 14.6 0a7.3 7.3 0 1 0 -14.6 0ZM12 2.3V7M12 17V21.7M2.3 12H7M17 12H21.7",
            solid: "M11.5 12a0.5 0.5 0 1 0 1 0a0.5 0.5 0 1 0 -1 0Z"
        );
    /// <summary>
    /// ClanLook gives this to cards without a clan; the six signs from Flame to Anchor below belong
    /// to its clans.
    /// </summary>
    public static Sprite Lantern { get; } =
        Draw(
            "M6.5 8.5H17.5L15.7 18H8.3ZM8 8.3L12 4.5L16 8.3M12 2.3V4.3M9.5 21.2H14.5",
            solid: "M11.2 13.2a0.8 0.8 0 1 0 1.6 0a0.8 0.8 0 1 0 -1.6 0Z"
        );
    public static Sprite Flame { get; } =
        Draw(
            "M12 2.5C13 7.5 19 9.5 19 14.7A7 6.8 0 0 1 5 14.7C5 12 6.3 10.3 7.7 8.7Q8.5 11 10 11.5C9.3 8 10 5 12 2.5Z",
            solid: "M12 16Q14.5 18.3 12 19Q9.5 18.3 12 16Z"
        );
    public static Sprite Scales { get; } =
        Draw(
            "M12 3.3V20.3M8 20.7H16M5.5 6.7H18.5M5.5 7L2.3 14A3.3 2.5 0 0 0 8.7 14ZM18.5 7L15.3 14A3.3 2.5 0 0 0 21.7 14Z"
        );
    /// <summary>
    /// A pad and four toes, with no separate lines. The toes are mirrored about 12, with centres at
    /// 4.6 and 19.4 and at 9 and 15, so move them in pairs.
    /// </summary>
    public static Sprite Paw { get; } =
        Draw(
            solid: "M12 12.7C14.5 12.7 18.5 18.3 16 19.5C14.5 20 13.5 19 12 19C10.5 19 9.5 20 8 19.5C5.5 18.3 9.5 12.7 12 12.7ZM3.4 11.3a1.2 1.2 0 1 0 2.4 0a1.2 1.2 0 1 0 -2.4 0ZM7.6 6a1.4 1.4 0 1 0 2.8 0a1.4 1.4 0 1 0 -2.8 0ZM13.6 6a1.4 1.4 0 1 0 2.8 0a1.4 1.4 0 1 0 -2.8 0ZM18.2 11.3a1.2 1.2 0 1 0 2.4 0a1.2 1.2 0 1 0 -2.4 0Z"
        );
    public static Sprite Dagger { get; } =
        Draw(
            "M20.7 3.3L19.5 8.7L11.7 15.7L8.3 12.3L15.3 4.5ZM5.7 10.3L13.7 18.3M9.3 14.7L4.7 19.3",
            solid: "M3.6 19.7a0.7 0.7 0 1 0 1.4 0a0.7 0.7 0 1 0 -1.4 0Z"
        );
    public static Sprite Mask { get; } =
        Draw(
            "M2.5 7Q7.5 5.5 12 8.3Q16.5 5.5 21.5 7C22 17 16 19.5 12 15C8 19.5 2 17 2.5 7ZM6.3 11L9 12.2M17.7 11L15 12.2"
        );
    /// <summary>
    /// The ring's lowest point is 7.3 and the shank starts at 7.5, close enough for the strokes to
    /// meet.
    /// </summary>
    public static Sprite Anchor { get; } =
        Draw(
            "M9.7 5a2.3 2.3 0 1 0 4.6 0a2.3 2.3 0 1 0 -4.6 0ZM12 7.5V21M8.3 10.7H15.7M4 14Q5 21 12 21Q19 21 20 14M2.8 16L4 13.7L6.5 15M21.2 16L20 13.7L17.5 15"
        );

    /// <summary>
    /// A null sprite gives null from the conditional access, which is not equal to true, so the
    /// answer is false. Only the name is tested: a sprite named elsewhere with the same prefix
    /// would count as an icon.
    /// </summary>
    internal static bool Contains(Sprite? sprite) => sprite?.Name.StartsWith(NamePrefix) == true;

    /// <summary>
    /// For the sprite named "Icon Back" this gives "Back". Anything that Contains turns down, null
    /// included, gives "Button".
    /// </summary>
    internal static string NameOf(Sprite icon) => Contains(icon) ? icon.Name[NamePrefix.Length..] : nameof(Button);

    /// <summary>
    /// Takes outlines to be stroked, outlines to be filled as well, or both. Leave the name out of
    /// the call: the compiler fills in the property whose initialiser makes it, and NameOf depends
    /// on that.
    /// </summary>
    static Sprite Draw(string? lines = null, string? solid = null, [CallerMemberName] string name = "")
    {
        var icon = Sprite.Paint(
            GridSize,
            GridSize,
            canvas =>
            {
                // Both texts are joined into one path and stroked together; a null one counts as
                // empty. The solid part follows the lines directly, so it has to begin with an
                // absolute M, as a relative move would start from where the lines end.
                canvas.Path(lines + solid, Brush.Solid(Colour.White).Stroked(Weight));
                // The fill is a second pass over the solid part alone, because filling the lines
                // would close open shapes such as a chevron. It needs a new paint, as the first
                // was disposed of by Path.
                if (solid is not null)
                    canvas.Path(solid, Brush.Solid(Colour.White));
            },
            pixelsPerUnit: 8
        );
        // Contains fails for the sprite until this is set, so it comes before the icon is handed
        // out.
        icon.Name = NamePrefix + name;
        return icon;
    }
}
