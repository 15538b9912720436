/*
 * Builds the server's services in the order in which they need one another, and is itself handed
 * to those that need several. The constructor makes the stores first, then the features, then the
 * match host, and lays the operator's flags over the authored ones last. AddFeatures fills
 * Procedures and Storage with what clients can call and read. Dispose goes the other way, matches
 * before database.
 */
using QuillmoorGames.Velk.LocalServer.Matches.Hosting;

namespace QuillmoorGames.Velk.LocalServer;

/// <summary>The server's services, wired together.</summary>
public sealed class Backend : IDisposable
{
    public Backend(ServerOptions options)
    {
        // This must come first, because Clock reads Options and the stores below take Clock.
        // Connections already exists, since property initialisers run before the constructor's
        // body.
        Options = options;
        Database = new(options.DataFolder);
        Storage = new(Database, Clock);
        Notifications = new(Database, Connections, Clock);
        Procedures = new(Notifications);
        Accounts = new(Database, Connections, Clock);
        Sessions = new(Database, Accounts, options);
        // From here on, services receive a backend that is still being built. Flags and Matches
        // are null at this point, so their constructors must not read them.
        Players = new(this);
        Leaderboards = new(this);
        MatchParticipation = new(this);
        Flags = Catalogue.Flags.ToDictionary(flag => flag.Key, flag => Json.Write(flag.Value));

        // Matches is still null while the features register. They may reach for it later, when a
        // call comes, but not during Register.
        AddFeatures(new(this));
        Matches = new MatchHost(this);
        foreach (var (name, value) in options.Flags)
            Flags[name] = value;
    }

    public ServerOptions Options { get; }
    public TimeProvider Clock => Options.Clock;
    public Database Database { get; }
    public Connections Connections { get; } = new();
    public Procedures Procedures { get; }
    public ObjectStore Storage { get; }
    public Notifications Notifications { get; }
    public AccountStore Accounts { get; }
    public Sessions Sessions { get; }
    public Players Players { get; }
    public Leaderboards Leaderboards { get; }
    public MatchParticipation MatchParticipation { get; }
    public IMatchHost Matches { get; set; }

    /// <summary>The live-operations flags, as JSON texts by name.</summary>
    public Dictionary<string, string> Flags { get; }

    /// <summary>What a client is told of a failure; one that is no refusal is reported as a fault.</summary>
    public Refusal RefusalFor(Exception failure)
    {
        // A refusal goes back unchanged, with its own code and message. Any other exception is
        // reported in full, while the client gets only a fixed text.
        if (failure is Refusal refusal)
            return refusal;

        Options.ReportFault(failure);
        return failure is NotStoredException
            ? new(GrpcCode.ResourceExhausted, "No room is left to store this.")
            : new(GrpcCode.Internal, "The server failed.");
    }

    public void Dispose()
    {
        // The host is disposed through Transact while the database is still open, so the database
        // must be the last to go.
        Database.Transact(Matches.Dispose);
        Database.Dispose();
    }

    void AddFeatures(Features features)
    {
        Procedures.Add("ping", _ => Routes.Done);
        Procedures.Add("send_analytic_event", _ => Routes.Done);
        // The clock is read when the call is answered and not at registration, so each view
        // follows the current time.
        Procedures.Add("get_locations", _ => Catalogue.Locations.Select(location => location.View(Clock.GetUtcNow())));
        // Published as functions rather than values, so the content is looked up when a function
        // is called.
        Storage.Publish("localisation", "en", () => Texts.English);
        Storage.Publish("static_data", "bundle_visuals", () => Catalogue.Bundles);
        Storage.Publish("static_data", "config", () => Catalogue.RemoteConfig);
        Storage.Publish(
            "static_data",
            "socials",
            () => new { Socials = Catalogue.Socials.Where(link => link.Url.Length > 0) }
        );

        Wallet.Register(features);
        CardCollection.Register(features);
        Lore.Register(features);
        Decks.Register(features);
        Cosmetics.Register(features);
        Shop.Register(features);
        CollectionLevels.Register(features);
        Ranked.Register(features);
        Seasons.Register(features);
        Challenges.Register(features);
        Chronicles.Register(features);
        News.Register(features);
        Tutorial.Register(features);
    }
}
