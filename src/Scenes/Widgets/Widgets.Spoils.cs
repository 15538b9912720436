using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Controls.Containers;

namespace QuillmoorGames.Velk.Scenes;

public static partial class Widgets
{
    const float SpoilsAmountHeight = 54;

    /// <summary>Holds an amount, and keeps it clear of the reward below.</summary>
    const float SpoilsGap = 84;

    /// <summary>Everything that the player has just won. The view goes on whatever is to come and go with it.</summary>
    public static SceneObject Spoils(RewardVisualContainerViewModel view)
    {
        var tiles = Box().With(new SpoilsLayout());
        view.container = tiles.Transform;
        view.template = new Template<RewardVisualViewModel>(Spoil);
        return tiles;
    }

    /// <summary>A reward above its amount, which stands in the gap, and whose letters do not grow with the picture.</summary>
    static SceneObject Spoil(RewardVisualViewModel view) =>
        Box(
            CardLight(view),
            DressRewardTile(view, TypeSize.Heading).Fill(),
            view.rewardVisualAmount!.amountContainer!.Dock(
                Anchor.Bottom,
                SpoilsAmountHeight,
                inset: -SpoilsAmountHeight
            )
        );

    /// <summary>A card is edged with the light of its rarity, as when it came out of its pack.</summary>
    static SceneObject CardLight(RewardVisualViewModel view)
    {
        var light = CardTemplates.Around(CardPictures.Outline, Colour.Clear);
        var shown = new Follower(
            () => view.assetViewModel!.cardContainer!.ActiveSelf ? 1 : 0,
            alpha => light.Colour = Palette.Of(view.assetViewModel!.card!.Model?.Rarity ?? default).WithAlpha(alpha)
        );
        return ScaleToFit(CardPictures.Width, CardPictures.Height, Box(light).With(shown));
    }

    /// <summary>Square cells in centred rows, as large as lets all of them fit.</summary>
    sealed class SpoilsLayout : LayoutGroup
    {
        const float LargestCell = 780;

        public override void ApplyLayout(Axis axis)
        {
            var count = LayoutChildren.Count;
            var (columns, rows, size) = (1, count, 0f);
            for (var tried = 1; tried <= count; tried++)
            {
                var lines = (count + tried - 1) / tried;
                var fitting = Math.Min(InnerSize(Axis.Horizontal) / tried, InnerSize(Axis.Vertical) / lines);
                if (fitting > size)
                    (columns, rows, size) = (tried, lines, fitting);
            }

            size = Math.Min(size, LargestCell);
            for (var i = 0; i < count; i++)
            {
                var (row, column) = (i / columns, i % columns);
                var cells = axis == Axis.Vertical ? rows : Math.Min(columns, count - row * columns);
                var start = (InnerSize(axis) - cells * size) / 2;
                var offset = start + size * (axis == Axis.Vertical ? row : column);
                PlaceChild(LayoutChildren[i], axis, offset + SpoilsGap / 2, size - SpoilsGap);
            }
        }

        protected override LayoutSize MeasureContent(Axis axis) => LayoutSize.Unset;
    }
}
