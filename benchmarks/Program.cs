/*
 * Runs benchmarks by name, and turns their results into an exit code: 0 when every target is met,
 * 1 when one is missed, 2 for an unknown name. A single name runs in this process, while none or
 * several make it start itself once for each.
 */
using QuillmoorGames.Velk.Benchmarks;

var benchmarks = new OrderedDictionary<string, Action<Report>>
{
    ["engine"] = IdleFrame.Run,
    ["hub"] = HubFrames.Run,
    ["match"] = MatchFrames.Run,
    ["busiest"] = BusiestFrame.Run,
    ["wide-hub"] = HubFrames.RunWide,
    ["wide-match"] = MatchFrames.RunWide,
    ["collection"] = CollectionFrames.Run,
    ["patches"] = StatePatches.Run,
    ["start"] = StartUp.Run,
    ["visits"] = Visits.Run,
    ["memory"] = report => ResidentMemory.Run(report, DrawnGame.Tall),
    ["wide-memory"] = report => ResidentMemory.Run(report, DrawnGame.Wide),
};

if (!args.All(benchmarks.ContainsKey))
{
    Console.Error.WriteLine($"Name any of these, or none to run them all: {string.Join(' ', benchmarks.Keys)}");
    return 2;
}

if (args is [var only])
{
    var report = new Report();
    benchmarks[only](report);
    return report.FellShort ? 1 : 0;
}

// Each has a process of its own, so that none inherits another's compiled code, caches or garbage.
var shortfalls = (args is [] ? [.. benchmarks.Keys] : args).Where(name => !PassesAlone(name)).ToList();
Console.WriteLine(shortfalls is [] ? "Every target is met." : $"Short of target: {string.Join(", ", shortfalls)}");
return shortfalls is [] ? 0 : 1;

// The child gets exactly one name, so it takes the branch that runs in process and starts no
// further children. A crash also counts as a shortfall, since its exit code is not 0.
static bool PassesAlone(string name)
{
    using var process = Process.Start("dotnet", [typeof(Report).Assembly.Location, name]);
    process.WaitForExit();
    return process.ExitCode == 0;
}
