/*
 * Draws the controls that choose what the card builder shows, and exports the chosen card. The
 * drawing methods read and write the builder's own properties, so the panel keeps no selection of
 * its own. Export and ExportOnEachBase borrow that same state: they change the builder's switches
 * while they work and put them back in a finally block, even when a write fails.
 */
using QuillmoorGames.Velk.Game.Cards;
using QuillmoorGames.Velk.Game.DemoRecorder;

namespace QuillmoorGames.Velk.Game.ArtBuilder;

/// <summary>The controls of the card builder.</summary>
public sealed class CardBuilderPanel : ArtBuilderPanel<CardData, CardBaseData>
{
    const float SwingSeconds = 8;

    public required CardBuilder builder;
    public required DemoRecorderCardAnimator animator;

    protected override CardBuilder Builder => builder;
    protected override string Kind => "cards";

    // The cards' art arrives in a file of its own, which may be the later one.
    protected override Task Prepare() => Wait.Until(() => builder.Layers is not null, DestroyToken);

    protected override void DrawSelection()
    {
        builder.SelectedCardIdx = Select("Card", builder.SelectedCardIdx, builder.FriendlyCardIds);
        builder.SelectedVariantIdx = Select("Variant", builder.SelectedVariantIdx, builder.VariantIds);
        // The labels count from 1 but the value kept is an index from 0, so picking "3" stores 2.
        builder.SelectedLevelIndex = Select(
            "Level",
            builder.SelectedLevelIndex,
            [.. builder.Levels.Select((_, index) => $"{index + 1}")]
        );
        // With the switches drawn first, a change to them decides within the same pass which of
        // the lists below appear.
        DrawSwitches();
        DrawExportSwitches();
        if (builder.EnableOverrides)
            builder.SelectedCardBaseIdx = Select("Base", builder.SelectedCardBaseIdx, builder.CardBaseIds);
        if (!builder.ShowReference)
            return;

        builder.SelectedRefCardIdx = Select("Reference", builder.SelectedRefCardIdx, builder.FriendlyCardIds);
        builder.SelectedRefVariantIdx = Select("Its variant", builder.SelectedRefVariantIdx, builder.RefVariantIds);
    }

    protected override async Task Export()
    {
        // The card that it is compared with would be in the picture.
        var comparing = builder.ShowReference;
        builder.ShowReference = false;
        try
        {
            WriteExport(builder.SelectedArgs, builder.ExportImageCompressionEnabled);
            // Runs inside the try, so the reference card stays out of these pictures as well.
            if (builder.generateOverrides)
                await ExportOnEachBase();
        }
        finally
        {
            builder.ShowReference = comparing;
        }
    }

    async Task ExportOnEachBase()
    {
        // The loop overwrites both values on its first turn, so both are kept for the finally
        // block.
        var former = (builder.EnableOverrides, builder.SelectedCardBaseIdx);
        try
        {
            for (var index = 0; index < builder.CardBaseIds.Length; index++)
            {
                (builder.EnableOverrides, builder.SelectedCardBaseIdx) = (true, index);
                // The builder has to update and finish loading before the write, or the picture
                // could show the former base under the new base's id.
                builder.ForceUpdate();
                await builder.UntilLoaded();
                WriteExport(
                    [.. builder.SelectedArgs, builder.SelectedCardBaseID],
                    builder.ExportImageCompressionEnabled
                );
            }
        }
        finally
        {
            (builder.EnableOverrides, builder.SelectedCardBaseIdx) = former;
            // The builder was last updated for a base from the loop, so the restored selection has
            // to be drawn again.
            Redraw();
        }
    }

    void DrawExportSwitches()
    {
        using var row = Gui.Row();
        builder.generateOverrides = Gui.Toggle(builder.generateOverrides, "Export each base");
        builder.ExportImageCompressionEnabled = Gui.Toggle(builder.ExportImageCompressionEnabled, "Compress");
    }

    void DrawSwitches()
    {
        using var row = Gui.Row();
        builder.EnableOverrides = Watched(builder.EnableOverrides, Gui.Toggle(builder.EnableOverrides, "On a base"));
        builder.ShowReference = Gui.Toggle(builder.ShowReference, "Compare");
        if (Gui.Button("Swing"))
            animator.AnimateCard(SwingSeconds);
        if (Gui.Button("Stop"))
            animator.StopAnimation();
    }
}
