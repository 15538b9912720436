/*
 * Defines the scenes for quitting, deleting or switching the account, changing the name and rating
 * the game, each pairing a dialog with a location loader. Quitting and deletion reuse the general
 * confirm dialogs and put their words into the loader's settings, while the other dialogs have
 * templates here. The two name scenes go through one helper and differ in route name and loader.
 * The name dialog also makes a saving notice that has to be added to the scene beside it.
 */
using QuillmoorGames.Velk.Game.Loaders;
using QuillmoorGames.Velk.Game.UI.Controls;
using QuillmoorGames.Velk.Game.UI.Screens;

namespace QuillmoorGames.Velk.Scenes.Screens;

/// <summary>The small dialogs that have routes of their own.</summary>
public static class AccountDialogs
{
    /// <summary>
    /// Becomes the character limit of the name input. Both name scenes build that input from the
    /// same template, so a change here reaches both.
    /// </summary>
    const int LongestName = 25;

    /// <summary>
    /// The dialog is built without words of its own; title, question and confirm label travel in
    /// the loader's settings. The confirm button is marked before the loader is attached, and a
    /// dialog without that button would fail there.
    /// </summary>
    public static SceneTemplate QuitScene { get; } =
        new(
            SceneNames.Quit,
            scene =>
                scene.Add(
                    ConfirmDialogs
                        .Normal.Build()
                        .Also(dialog => dialog.confirmButton!.Final())
                        .LoadedBy(
                            new QuitLocationLoader
                            {
                                confirmDialogSettings = new()
                                {
                                    TitleLocString = Strings.QuitTitle,
                                    DescriptionLocString = Strings.QuitQuestion,
                                    ConfirmLocString = Strings.QuitConfirm,
                                },
                            }
                        )
                )
        );

    /// <summary>
    /// Two sets of words are needed because the dialog has two states: the question, and the notice
    /// while the deletion runs. The second turns cancel off, so no way out is offered once deletion
    /// has begun.
    /// </summary>
    public static SceneTemplate DeleteAccountScene { get; } =
        new(
            SceneNames.DeleteAccount,
            scene =>
                scene.Add(
                    ConfirmDialogs
                        .Danger.Build()
                        .LoadedBy(
                            new DeleteAccountLocationLoader
                            {
                                confirmDialogSettings = new()
                                {
                                    TitleLocString = Strings.DeleteAccountTitle,
                                    DescriptionLocString = Strings.DeleteAccountQuestion,
                                    ConfirmLocString = Strings.DeleteAccountConfirm,
                                },
                                deletingDialogSettings = new()
                                {
                                    TitleLocString = Strings.DeletingAccountTitle,
                                    DescriptionLocString = Strings.DeletingAccountText,
                                    ConfirmLocString = Strings.DeletingAccount,
                                    ShowCancel = false,
                                },
                            }
                        )
                )
        );

    public static SceneTemplate SwitchAccountScene { get; } =
        new(
            SceneNames.SwitchAccount,
            scene => scene.Add(SwitchAccount.Build().LoadedBy(new SwitchAccountLocationLoader()))
        );

    /// <summary>
    /// Passes a factory and not a loader, so that each run of the scene's callback gets a fresh
    /// loader instead of sharing one.
    /// </summary>
    public static SceneTemplate ChangeNameScene { get; } =
        NameScene(SceneNames.ChangeName, () => new NameChangeLocationLoader());

    /// <summary>
    /// Uses the same dialog and saving notice as the ordinary name change. The loader must be
    /// usable as a NameChangeLocationLoader, since that is what the factory returns.
    /// </summary>
    public static SceneTemplate FtueNameScene { get; } =
        NameScene(SceneNames.FtueName, () => new FtueNameChangeLocationLoader());

    public static SceneTemplate RateGameScene { get; } =
        new(SceneNames.RateGame, scene => scene.Add(RateGame.Build().LoadedBy(new RateGameLocationLoader())));

    /// <summary>
    /// Holds the question and the refusal in the same dialog. The refusal starts hidden, so the
    /// dialog asks the question until the two are swapped, and showing one should go with hiding
    /// the other.
    /// </summary>
    public static Template<SwitchAccountScreenViewModel> SwitchAccount =>
        new(view =>
            Dialog(
                Strings.SwitchAccountTitle,
                view.canSwitchContainer = Paragraph(Strings.SwitchAccountQuestion).SceneObject,
                view.cannotSwitchContainer = Column(
                        Medallion(Icon(Icons.Lock, 84).Tint(Palette.Lamp)),
                        Paragraph(Strings.SwitchAccountRefused)
                    )
                    .Hidden(),
                Answers(
                    view.cancelButton = CancelButton(),
                    view.confirmButton = PrimaryButton(Strings.SwitchAccountConfirm)
                )
            )
        );

    /// <summary>
    /// The five stars are plain icons without handlers, so they take no rating; the answer comes
    /// from the two buttons and the checkbox. The later button leads back by itself, while the sure
    /// button gets its behaviour through the view's field.
    /// </summary>
    public static Template<RateGamePopupViewModel> RateGame =>
        new(view =>
            Dialog(
                Strings.RateTitle,
                Row(Enumerable.Range(0, 5).Select(_ => Icon(Icons.StarFilled, 96).Tint(Palette.Lamp)))
                    .Spaced(Space.Small)
                    .Align(Anchor.Centre),
                Paragraph(Strings.RateQuestion),
                view.dontShowAgainContainer = Row(view.dontShowAgainToggle = Checkbox(Strings.RateNever))
                    .Align(Anchor.Centre),
                Answers(
                    view.laterButton = SecondaryButton(Strings.RateLater).LeadsBack(),
                    view.sureButton = PrimaryButton(Strings.RateSure)
                )
            )
        );

    /// <summary>
    /// The notice stays at alpha 0 for a hold of 0.5 before it fades in, so one hidden again after
    /// 0.3 has not been seen at all.
    /// </summary>
    static Template<NameChangeViewModel> NameChange =>
        new(view =>
        {
            // Only a late answer leaves anything to see.
            view.savingNotice = Layer(Layers.Dialog, Scrim(), Title(Strings.NameSaving).Outlined())
                .ComesAndGoes([Animate.Alpha.From(0).Hold(0.5f).To(1, Pace.Normal)], [Transitions.FadeOut])
                .Hidden()
                .SceneObject;
            // The saving notice is not among the dialog's children. Whoever builds this template
            // has to add it to the scene, as NameScene does, or the view would switch an object
            // that is in no scene.
            return Dialog(
                Strings.NameTitle,
                Paragraph(Strings.NameQuestion),
                view.nameChangeInput = TextInput(Strings.NameHint, Icons.Person)
                    .Also(input => (input.CharacterLimit, input.FocusOnShow) = (LongestName, true)),
                Answers(view.cancelButton = CancelButton(), view.confirmButton = PrimaryButton(Strings.NameConfirm))
            );
        });

    static SceneTemplate NameScene(string name, Func<NameChangeLocationLoader> createLoader) =>
        new(
            name,
            scene =>
            {
                // Must be built before the scene is filled, because building is what sets the
                // saving notice read on the next line.
                var dialog = NameChange.Build();
                // The notice goes in as an object of its own, on its own layer, so it can cover
                // the dialog while the name is saved.
                scene.Add(dialog.savingNotice, dialog.LoadedBy(createLoader()));
            }
        );
}
