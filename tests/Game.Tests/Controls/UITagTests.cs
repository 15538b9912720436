/*
 * Checks how remote entries and local requests lock parts of the interface. One test parses a flag
 * and asks for the entry that covers two areas; the other puts a tag under a parent and watches a
 * button while requests on the parent come and go.
 */
using Newtonsoft.Json;
using QuillmoorGames.Velk.Game.UI.UITags;

namespace QuillmoorGames.Velk.Game.Tests.Controls;

public class UITagTests
{
    [Fact]
    public void TheFirstEntryForAnAreaWinsAndUnknownAreasDoNoHarm()
    {
        const string flag =
            """{"entries":[{"id":"attic","hidden":true},{"id":"shop","disable":true},{"id":"shop","hidden":true}]}""";

        var config = JsonConvert.DeserializeObject<UITagConfigFlag>(flag)!.ToUITagConfig();

        // Only disable is set: the later hidden entry for shop is dropped, and news, which has
        // none, adds nothing.
        Assert.Equal(new UITagConfigEntry(disable: true), config.GetForIds([UITagID.Shop, UITagID.News]));
    }

    [Fact]
    public void ARequestOnAParentTagLocksItsChildrenUntilItIsReleased()
    {
        using var engine = new TestEngine(bindings => bindings.Instance<IUITagService>(new NoRemoteEntries()));
        var bar = new UITag(UITagID.NavigationBar);
        var button = new Button();
        engine.Add(
            SceneObject.CreateRect("Shop", button, new SelectableUITagHolder { uiTag = new UITag(UITagID.Shop, bar) })
        );

        var first = bar.DisableUI();
        var second = bar.ApplyUITagConfigEntry(new(hide: true));
        first.Dispose();
        // The repeated release must not use up the second request, which still holds the lock.
        first.Dispose();
        Assert.False(button.Interactable);

        second.Dispose();
        Assert.True(button.Interactable);
    }

    /// <summary>
    /// Answers at once with a default entry, so only the test's own requests can lock the button.
    /// </summary>
    sealed class NoRemoteEntries : IUITagService
    {
        public Task UpdateConfigFlag() => Task.CompletedTask;

        public IObservable<UITagConfigEntry> GetEntry(UITagID id) => Observable.Return(default(UITagConfigEntry));

        public IObservable<UITagConfigEntry> GetEntry(IReadOnlyList<UITagID> ids) => GetEntry(UITagID.None);
    }
}
