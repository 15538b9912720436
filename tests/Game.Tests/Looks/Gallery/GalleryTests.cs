/*
 * Builds every template of a feature once for each of its samples, stands it on a plinth, gives it
 * the sample and adds the result to a contact sheet. Exceptions and labels that outgrow their
 * boxes are collected as text and asserted on at the end, so that one bad sample does not keep the
 * rest from being pictured. The match screen is pictured separately, from its loaded scene, with
 * one board card that takes each sample in turn.
 */
using QuillmoorGames.Velk.Game.Match.Controls;
using QuillmoorGames.Velk.Game.Match.Screens;
using QuillmoorGames.Velk.Scenes;

namespace QuillmoorGames.Velk.Game.Tests.Looks;

/// <summary>Pictures every template with each of its view model's samples, under artifacts/gallery.</summary>
public sealed class GalleryTests
{
    const double SettlingSeconds = 1.5;

    /// <summary>
    /// One case for each class that has templates, so a failure names its feature and each feature
    /// gets an engine and a sheet of its own.
    /// </summary>
    public static TheoryData<string> Features => [.. Exhibit.All.Select(exhibit => exhibit.Feature).Distinct()];

    /// <summary>
    /// A filter that matches no template leaves no cases, which then counts as skipped and not as
    /// failed.
    /// </summary>
    [Theory(SkipTestWithoutData = true)]
    [MemberData(nameof(Features))]
    public void EverySampleIsShownWithoutErrorsOrSpiltText(string feature)
    {
        using var engine = Studio.OpenWithServices();
        using var sheet = new ContactSheet(feature);
        List<string> problems = [];

        foreach (var exhibit in Exhibit.All.Where(exhibit => exhibit.Feature == feature))
        {
            // This view is built only to count its samples. A template without samples is still
            // pictured once, as it is built.
            var sampleCount = Samples.Of(exhibit.Template.Build()).Count;
            for (var sample = 0; sample < Math.Max(1, sampleCount); sample++)
                problems.AddRange(Picture(engine, sheet, exhibit, sample));
        }

        Assert.True(problems.Count == 0, string.Join('\n', problems.Distinct()));
    }

    /// <summary>Its parts need the scene's services, and so they are pictured in their places.</summary>
    [Fact]
    public void TheMatchScreenShowsItsSamples()
    {
        using var engine = Studio.OpenWithServices();
        using var sheet = new ContactSheet("Match");
        engine.Application.Scenes.Load(MatchScene.Scene);
        engine.Step(2);
        // Exactly one match screen must be in the scene; none or two would throw here.
        var screen = engine.Application.Scenes.FindAll<MatchScreenViewModel>().Single();
        var card = screen.boardCards!.cardTemplate.Instantiate(screen.boardCards.container);

        screen.Model = MatchScreenViewModel.StaticTestData["Example"];
        foreach (var (name, model) in BoardCardViewModel.StaticTestData)
        {
            card.Model = model;
            engine.Advance(SettlingSeconds);
            sheet.Add(name, new Rect(Vector2.Zero, Screen.Size));
        }
    }

    /// <summary>
    /// Returns what went wrong as lines of text, none if all is well. An exception from building,
    /// showing or measuring becomes such a line, and the plinth is cleared away in either case.
    /// </summary>
    static List<string> Picture(TestEngine engine, ContactSheet sheet, Exhibit exhibit, int sample)
    {
        var name = exhibit.Name;
        try
        {
            var view = exhibit.Template.Build();
            using var plinth = new Plinth(engine, view);
            engine.Step();
            // The samples are read anew from the view that will show them. An index past the end
            // gives a pair of nulls, which does not match, and so the view keeps the state it was
            // built in.
            if (Samples.Of(view).ElementAtOrDefault(sample) is ({ } sampleName, { } model))
            {
                name += $" {sampleName}";
                Samples.Show(view, model);
            }

            engine.Advance(SettlingSeconds);
            // A view that removed itself while settling leaves nothing to picture, and that is no
            // problem.
            if (view.IsDestroyed)
                return [];

            sheet.Add(name, plinth.Frame());
            return
            [
                .. Sight
                    .VisibleLabels()
                    .Where(Spills)
                    .Select(label => $"{name}: \"{Sight.TextOf(label)}\" does not fit {label.SceneObject.Path}"),
            ];
        }
        catch (Exception exception)
        {
            // The sample's name is in the message only if the view got as far as finding its
            // sample.
            return [$"{name}: {exception}"];
        }
    }

    /// <summary>A line's box is taller than its letters, so a little too much height does not show.</summary>
    static bool Spills(Label label)
    {
        // Only labels that let their text run over the edge are judged; one with a least font
        // size, or inside an input field, is not.
        if (
            label.Overflow != TextOverflow.Overflow
            || label.MinFontSize > 0
            || label.GetComponentInParent<InputField>() is not null
        )
            return false;

        // The text is measured at the width of its box. Two units too wide are forgiven, and half
        // the font size in height: 20 for letters of 40.
        var room = label.RectTransform.Rect.Size;
        var excess = label.TextLayout.Measure(room.X) - room;
        return excess.X > 2 || excess.Y > label.FontSize / 2;
    }
}
