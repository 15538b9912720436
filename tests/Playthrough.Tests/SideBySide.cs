using System.Collections.Concurrent;
using System.Diagnostics;
using System.Reflection;
using QuillmoorGames.Velk.LocalServer.Content.Assets;
using QuillmoorGames.Velk.Playthrough.Tests;
using QuillmoorGames.Velk.Playthrough.Tests.Robustness;
using Xunit.Runner.Common;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestFramework(typeof(SideBySide))]
[assembly: TestClassOrderer(typeof(LongestFirst))]

namespace QuillmoorGames.Velk.Playthrough.Tests;

/// <summary>
/// Spreads the tests over several processes, since there is one application in each. A few tests stay in the first, where a
/// debugger finds them, and so do the explicit ones, which share a screen.
/// </summary>
public sealed class SideBySide : XunitTestFramework
{
    // Every process compiles the game's code again, which takes as long as several tests.
    const int FewestForAProcess = 6;

    // Now and then each waits for its server.
    const int SpareProcesses = 2;

    protected override ITestFrameworkExecutor CreateExecutor(Assembly assembly) =>
        new Executor(new XunitTestAssembly(assembly, configFilePath: null));

    sealed class Executor(IXunitTestAssembly assembly) : XunitTestFrameworkExecutor(assembly)
    {
        public override async ValueTask RunTestCases(
            IReadOnlyCollection<IXunitTestCase> testCases,
            IMessageSink executionMessageSink,
            ITestFrameworkExecutionOptions executionOptions,
            CancellationToken cancellationToken
        )
        {
            if (TestProcess.Pictures is { } pictures)
            {
                Asset.Painter = pictures.Find;
                using var orders = new StreamReader(Console.OpenStandardInput());
                while (await orders.ReadLineAsync(cancellationToken) is { } order)
                    await Run([SerializationHelper.Instance.Deserialize<IXunitTestCase>(order)!]);
                return;
            }

            var count = Math.Min(
                testCases.Count / FewestForAProcess,
                executionOptions.GetMaxParallelThreads() ?? Environment.ProcessorCount + SpareProcesses
            );
            var isExplicit = executionOptions.GetExplicitOptionOrDefault() != ExplicitOption.Off;
            if (count < 2 || isExplicit || Debugger.IsAttached)
            {
                await Run(testCases);
                return;
            }

            executionOptions.SetParallelMode(ParallelMode.All);
            executionOptions.SetMaxParallelThreads(count);
            await using var processes = new TestProcesses();
            await Run([.. testCases.Select(test => test.Explicit ? test : new TestElsewhere(test, processes))]);

            ValueTask Run(IReadOnlyCollection<IXunitTestCase> tests) =>
                base.RunTestCases(tests, executionMessageSink, executionOptions, cancellationToken);
        }
    }
}

/// <summary>Begins with the classes that have the longest tests, or the last of those would run alone at the end.</summary>
public sealed class LongestFirst : ITestClassOrderer
{
    static readonly string?[] Longest =
    [
        typeof(TutorialTests).FullName,
        typeof(BackKeyTests).FullName,
        typeof(RandomOutageTests).FullName,
        typeof(AbsenceTests).FullName,
        typeof(MidnightTests).FullName,
        typeof(RandomInputTests).FullName,
    ];

    public IReadOnlyCollection<T?> OrderTestClasses<T>(IReadOnlyCollection<T?> testClasses)
        where T : notnull, ITestClass =>
        [.. testClasses.OrderByDescending(testClass => Longest.Contains(testClass?.TestClassName))];
}

/// <summary>Stands for a test that runs in another process.</summary>
#pragma warning disable xUnit3001 // It is never serialised itself.
sealed class TestElsewhere(IXunitTestCase test, TestProcesses processes)
    : XunitTestCase(test.TestMethod, test.TestCaseDisplayName, test.UniqueID, @explicit: false),
        ISelfExecutingXunitTestCase
#pragma warning restore xUnit3001
{
    public ValueTask<RunSummary> Run(
        ExplicitOption explicitOption,
        IMessageBus messageBus,
        object?[] constructorArguments,
        ExceptionAggregator aggregator,
        CancellationTokenSource cancellationTokenSource,
        ParallelMode parallelMode,
        ExecutionScheduler scheduler,
        FixtureMappingManager methodFixtureMappings
    )
    {
        return scheduler.RunParallelTask(RunElsewhere, cancellationTokenSource.Token);

        async ValueTask<RunSummary> RunElsewhere()
        {
            try
            {
                return await processes.Run(test, messageBus);
            }
            catch (IOException e)
            {
                return XunitRunnerHelper.FailTestCases(messageBus, cancellationTokenSource, [test], e);
            }
        }
    }
}

/// <summary>Starts a process for each test that runs at once, and keeps it for the next.</summary>
sealed class TestProcesses : IAsyncDisposable
{
    readonly ConcurrentBag<TestProcess> idle = [];
    readonly TempFolder pictures = new();

    public async Task<RunSummary> Run(IXunitTestCase test, IMessageBus results)
    {
        var process = idle.TryTake(out var former) ? former : new(pictures.Path);
        var summary = await process.Run(test, results);
        idle.Add(process);
        return summary;
    }

    public async ValueTask DisposeAsync()
    {
        foreach (var process in idle)
            await process.DisposeAsync();
        pictures.Dispose();
    }
}

/// <summary>Another process of this program. It reads the tests that it is to run, a line each, and writes what comes of them.</summary>
sealed class TestProcess(string pictures) : IAsyncDisposable
{
    const string PicturesVariable = "VELK_TEST_PICTURES";

    readonly Process process = Process.Start(
        new ProcessStartInfo(Environment.ProcessPath!, ["-automated", "async"])
        {
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            // Every core is busy, so no thread may spin while it waits for work, nor collect garbage in the background. There is
            // memory to spare, of which 64 MB are filled between two collections; the size is read as hexadecimal.
            Environment =
            {
                [PicturesVariable] = pictures,
                ["DOTNET_ThreadPool_UnfairSemaphoreSpinLimit"] = "0",
                ["DOTNET_gcConcurrent"] = "0",
                ["DOTNET_GCgen0size"] = "4000000",
            },
        }
    )!;

    /// <summary>What this process shares with the others, if it was started by the first to run tests.</summary>
    public static SharedPictures? Pictures =>
        Environment.GetEnvironmentVariable(PicturesVariable) is { } folder ? new(folder) : null;

    public async Task<RunSummary> Run(IXunitTestCase test, IMessageBus results)
    {
        await process.StandardInput.WriteLineAsync(SerializationHelper.Instance.Serialize(test));
        await process.StandardInput.FlushAsync();
        while (await process.StandardOutput.ReadLineAsync() is { } line)
        {
            if (MessageSinkMessageDeserializer.Deserialize(line, null) is not ITestCaseMessage message)
                continue;
            results.QueueMessage(message);
            if (message is ITestCaseFinished end)
                return new()
                {
                    Total = end.TestsTotal,
                    Failed = end.TestsFailed,
                    Skipped = end.TestsSkipped,
                    NotRun = end.TestsNotRun,
                    Time = end.ExecutionTime,
                };
        }

        throw new EndOfStreamException("The process that ran this test has ended.");
    }

    public async ValueTask DisposeAsync()
    {
        process.StandardInput.Close();
        await process.WaitForExitAsync();
        process.Dispose();
    }
}
