/*
 * Decides what the back key does. OnBackKey first checks whether any reason disables the key, then
 * offers the press to the newest open menu, then checks the tutorial's screen lock, and only then
 * calls GoBack. GoBack moves through the history or, when there is nothing earlier, opens the
 * settings or the quit dialog if some reason allows it.
 */
using Games.Quillmoor.Navigation;
using QuillmoorGames.Velk.Game.Data;
using QuillmoorGames.Velk.Game.Frontend;
using QuillmoorGames.Velk.Game.Ftue;

namespace QuillmoorGames.Velk.Game.Navigation;

public sealed partial class SceneNavigator
{
    /// <summary>What is open, in the order in which it opened. Each stays until it has gone.</summary>
    readonly List<(string Name, Action? Close)> openMenus = [];

    BackButtonDisableReason backButtonDisableReasons;
    AllowSettingsReason allowSettingsReasons;
    AllowQuitReason allowQuitReasons;

    [CheatGUI("Navigation")]
    public static void NavigationGUI(INavigationService navService)
    {
        using (Gui.Row())
        {
            Gui.Label("History");
            if (Gui.Button("<"))
                navService.Back();
            if (Gui.Button(">"))
                navService.Forward();
        }

        Gui.Label("Test Scenes");
        if (Gui.Button("Line Effect Test"))
            navService.PushState(Routes.LineEffectTest);
    }

    /// <summary>
    /// Reasons are separate bits, so callers do not undo each other. With MatchmakerMatched (1) and
    /// UpgradeCard (2) set the value is 3; clearing the first leaves 2, and the key stays ignored.
    /// </summary>
    public void DisableBackButton(BackButtonDisableReason reason, bool disable) =>
        backButtonDisableReasons = disable ? backButtonDisableReasons | reason : backButtonDisableReasons & ~reason;

    public void AllowSettings(AllowSettingsReason reason, bool allow) =>
        allowSettingsReasons = allow ? allowSettingsReasons | reason : allowSettingsReasons & ~reason;

    public void AllowQuit(AllowQuitReason reason, bool allow) =>
        allowQuitReasons = allow ? allowQuitReasons | reason : allowQuitReasons & ~reason;

    /// <summary>
    /// A name that is already open keeps its place and its first close action. To replace the
    /// action, unregister the menu first.
    /// </summary>
    public void RegisterMenu(string menuName, Action? closeAction)
    {
        if (!openMenus.Exists(menu => menu.Name == menuName))
            openMenus.Add((menuName, closeAction));
    }

    public void UnregisterMenu(string menuName) => openMenus.RemoveAll(menu => menu.Name == menuName);

    void OnBackKey()
    {
        if (backButtonDisableReasons != BackButtonDisableReason.None)
            return;

        // The menu is not removed here: it takes further presses until UnregisterMenu is called.
        // One without a close action still uses up the press. Menus come before the lock, so they
        // can be closed while the screen is locked.
        if (openMenus is [.., var newest])
            newest.Close?.Invoke();
        else if (!ftueService.IsScreenLocked())
            GoBack();
    }

    void GoBack()
    {
        var history = navigationService.GetHistory(out var index);
        // The settings need the entry at index for their return path, so they open only at exactly
        // 0. A negative index can still lead to the quit dialog.
        if (index > 0)
        {
            GameLogger.Debug("Back to " + history[index - 1].AbsolutePath);
            navigationService.Back();
        }
        else if (index == 0 && allowSettingsReasons != AllowSettingsReason.None)
        {
            navigationService.PushState(
                Routes.Settings,
                new()
                {
                    [Consts.NavigationParams.IsPopup] = true,
                    [Consts.NavigationParams.ReturnURL] = history[index].AbsolutePath,
                }
            );
        }
        else if (allowQuitReasons != AllowQuitReason.None)
            navigationService.PushState(
                Routes.Quit,
                new(navigationService.GetCurrentHistoryState().Parameters ?? [])
                {
                    [Consts.NavigationParams.IsPopup] = true,
                }
            );
    }
}
