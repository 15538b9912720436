namespace QuillmoorGames.Velk.LocalServer.Progression;

/// <summary>Loads and saves profiles, and rolls each forward to the present day first.</summary>
public sealed class Players(Backend backend)
{
    /// <summary>Gives a new account what every player starts with.</summary>
    public void Enrol(string userId, bool skipsTutorial)
    {
        var player = Open(userId, new() { Version = Migrations.Latest });
        CardCollection.GiveFirstDeck(player);
        player.Grant(Catalogue.Bundles["welcome"]);
        CardCollection.MarkAllViewed(player);
        Decks.GiveStarterDecks(player);
        Cosmetics.EquipDefaults(player);
        News.MarkOldNewsSeen(player);
        if (skipsTutorial || !backend.Options.Tutorial)
            Tutorial.Complete(player, Catalogue.Tutorial.StepIds());
        RollForward(player);
        Save(player);
    }

    public Profile Read(string userId) => Use(userId, player => player.Profile);

    /// <summary>Runs the work on a player and saves what it changed. Calls for the same player must not nest.</summary>
    public T Use<T>(string userId, Func<Player, T> work) =>
        backend.Database.Transact(() =>
        {
            var stored =
                backend.Database.QueryTexts("SELECT value FROM profiles WHERE user_id = $1", userId).SingleOrDefault()
                ?? throw Refusal.NotFound("User account not found.");
            var player = Open(userId, Json.Read<Profile>(stored));
            Migrations.Apply(player.Profile);
            RollForward(player);
            TellOfGains(player);
            var result = work(player);
            Save(player);
            return result;
        });

    /// <summary>Changes a player, and gives the envelope that brings their client up to date.</summary>
    public Envelope Change(string userId, Action<Player> change) =>
        Use(
            userId,
            player =>
            {
                var before = Open(userId, Json.Read<Profile>(Json.Write(player.Profile)));
                change(player);
                return Envelope.Between(before, player);
            }
        );

    /// <summary>Changes a player, and sends the envelope to their client as a notification.</summary>
    public void ChangeAndAnnounce(string userId, Action<Player> change) =>
        backend.Database.Transact(() => backend.Notifications.SendUpdates(userId, Change(userId, change).Updates));

    /// <summary>Reads a stored player and writes out every table of theirs, which prepares the serialiser for them all.</summary>
    public void Rehearse()
    {
        foreach (var userId in backend.Database.QueryTexts("SELECT user_id FROM profiles LIMIT 1"))
            Change(userId, _ => { });
    }

    /// <summary>Gives and takes what time has brought since the player was last here.</summary>
    static void RollForward(Player player)
    {
        Seasons.RollForward(player);
        Challenges.RollForward(player);
        Shop.RollForward(player);
        Chronicles.RollForward(player);
    }

    /// <summary>A client that stays connected past the end of a period learns what the player was given for it.</summary>
    static void TellOfGains(Player player)
    {
        if (player.ResentUpdates.Count > 0)
            player.Backend.Notifications.SendUpdates(player.Id, Envelope.Between(player, player).Updates);
    }

    Player Open(string userId, Profile profile) => new(backend, userId, profile, TimeFor(userId, profile));

    /// <summary>A season does not end for a player in the middle of a match, so all that it brings counts there.</summary>
    DateTimeOffset TimeFor(string userId, Profile profile)
    {
        var now = backend.Clock.GetUtcNow();
        return
            profile.Season.Start is { } season
            && Period.MonthOf(season).End is var seasonEnd
            && seasonEnd <= now
            && backend.Matches.IsPlaying(userId)
            ? seasonEnd.AddSeconds(-1)
            : now;
    }

    void Save(Player player) =>
        backend.Database.Execute(
            "INSERT INTO profiles VALUES ($1, $2) ON CONFLICT DO UPDATE SET value = $2 WHERE value <> $2",
            player.Id,
            Json.Write(player.Profile)
        );
}
