// Plays the scores of this folder on recorded instruments, into src/Scenes/Recordings:
//     dotnet run music/Perform.cs [title ...]
// Needs the Debian packages abcmidi, fluidsynth, fluid-soundfont-gm and ffmpeg. The game itself needs none of them.

using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

const string SoundFont = "/usr/share/sounds/sf2/FluidR3_GM.sf2";
const int Rate = 48_000;

var scores = Path.GetDirectoryName(ThisFile())!;
var recordings = Path.Combine(scores, "../src/Scenes/Recordings");
var work = Directory.CreateTempSubdirectory("scores").FullName;

// A second tune of one title is a layer of the recording, in step with the first, and lies in the middle.
var tunes = Directory
    .GetFiles(scores, "*.abc")
    .Order()
    .SelectMany(file => Regex.Split(File.ReadAllText(file), @"(?m)^(?=X:)").Where(text => text.StartsWith('X')))
    .GroupBy(text => Regex.Match(text, @"(?m)^T:\s*(\S+)").Groups[1].Value)
    .Where(tune => args.Length == 0 || args.Contains(tune.Key));
foreach (var tune in tunes)
{
    var isNote = tune.Key.StartsWith("notes/");
    var layers = tune.Select(text => Play(text, isNote)).ToArray();
    var frames = layers.Min(layer => layer.Length / 2);
    if (tune.First().Contains(":|"))
        Even(layers, frames, most: tune.First().Contains("%%background") ? 0.5f : 2);
    var raw = Path.Combine(work, "mix.f32");
    using (var mix = new BinaryWriter(File.Create(raw)))
    {
        for (var frame = 0; frame < frames; frame++)
        {
            mix.Write(MemoryMarshal.AsBytes(layers[0].AsSpan(frame * 2, 2)));
            foreach (var layer in layers.Skip(1))
                mix.Write((layer[frame * 2] + layer[frame * 2 + 1]) / 2);
        }
    }

    // The whole piece is brought to one loudness, as its first layer has it. One that ends is a moment of its own, as loud as it can
    // well be. Single notes are brought to one peak.
    var input = $"-f f32le -ar {Rate} -channel_layout {(layers.Length > 1 ? "3.0" : "stereo")} -i {raw}";
    var report = Run(
        "ffmpeg",
        $"-hide_banner -nostats {input} -af pan=stereo|c0=c0|c1=c1,ebur128=peak=sample -f null -"
    );
    var (loudness, peak) = (Figure(report, "I:"), Figure(report, "Peak:"));
    var gain =
        isNote ? -1 - peak
        : tune.First().Contains(":|") ? -20 - loudness
        : -12 - loudness;
    var output = Path.Combine(recordings, tune.Key + ".ogg");
    Directory.CreateDirectory(Path.GetDirectoryName(output)!);

    // The limiter looks ahead. If that shifted the piece, its repeat would begin with a gap.
    var filter = FormattableString.Invariant(
        $"volume={gain:F2}dB,alimiter=limit=0.84:level=0:attack=5:release=80:latency=1"
    );

    // Vorbis gives three channels more room than two at the same quality. Only struck metal has much above 10 kHz.
    var format =
        layers.Length > 1 ? "-q:a 0.5"
        : !isNote ? "-q:a 3"
        : tune.First().Contains("channel 10") ? "-ac 1 -q:a 5"
        : $"-ac 1 -ar {Rate / 2} -q:a 5";
    Run(
        "ffmpeg",
        $"-v error -y {input} -af {filter} -c:a libvorbis {format} -map_metadata -1 -fflags +bitexact -flags:a +bitexact {output}"
    );
    Console.WriteLine(
        FormattableString.Invariant(
            $"{tune.Key}: {frames / (double)Rate:F1} s, {gain:+0.0;-0.0} dB to {loudness + gain:F1} LUFS, peak {peak + gain:F1} dB, {new FileInfo(output).Length / 1000} kB"
        )
    );
}

Directory.Delete(work, recursive: true);

float[] Play(string tune, bool isNote)
{
    var name = Path.Combine(work, "tune");
    File.WriteAllText(name + ".abc", tune);
    Console.Write(
        string.Concat(
            Run("abc2midi", $"{name}.abc -o {name}.mid")
                .Split('\n')
                .Where(line => line.Contains("Warning") || line.Contains("Error"))
                .Select(line => line + "\n")
        )
    );
    var performance = new Performance(File.ReadAllBytes(name + ".mid"));
    File.WriteAllBytes(name + ".mid", performance.ToMidi());
    Run(
        "fluidsynth",
        $"-ni -q -g 0.5 -r {Rate} -O float -T wav -F {name}.wav -o synth.chorus.active=0 -o synth.reverb.room-size=0.72 "
            + $"-o synth.reverb.damp=0.35 -o synth.reverb.width=0.9 -o synth.reverb.level=0.75 {SoundFont} {name}.mid"
    );

    // Together the instruments of the sound font are a little dull.
    var air = isNote ? "anull" : "treble=g=8:f=5500";
    Run("ffmpeg", $"-v error -y -i {name}.wav -af {air} -c:a pcm_f32le {name}-clear.wav");
    var wave = File.ReadAllBytes(name + "-clear.wav");
    var start = wave.AsSpan().IndexOf("data"u8) + 8;
    var samples = MemoryMarshal.Cast<byte, float>(wave.AsSpan(start)).ToArray();
    return tune.Contains(":|") ? SecondPass(samples, performance.Seconds) : Trimmed(samples, isNote);
}

// A piece that repeats is heard from its second pass on, in which the end of the first still rings.
static float[] SecondPass(float[] samples, double seconds)
{
    const int seam = Rate / 10;
    var length = (int)(seconds / 2 * Rate);
    var pass = samples.AsSpan(length * 2, length * 2).ToArray();
    for (var i = 0; i < seam * 2; i++)
    {
        var before = samples[length * 2 - seam * 2 + i];
        ref var last = ref pass[pass.Length - seam * 2 + i];
        last = float.Lerp(last, before, i / (seam * 2f));
    }
    return pass;
}

// A hand on the fader: no passage is much softer or louder than the whole, or the place that it is played in would be.
// A score in the background is heard under all else, and so stays closest to one level.
static void Even(float[][] layers, int frames, float most)
{
    const int moment = Rate / 10;
    const int passage = 40;
    var moments = frames / moment;
    var powers = Enumerable
        .Range(0, moments)
        .Select(index => layers[0].AsSpan(index * moment * 2, moment * 2).ToArray().Average(value => value * value))
        .ToArray();
    var whole = powers.Average();
    var gains = Around(powers)
        .Select(power => 10 * MathF.Log10(power / whole))
        .Select(level => Math.Clamp(level, -most, most) - level)
        .ToArray();
    gains = [.. Around(gains).Select(decibels => MathF.Pow(10, decibels / 20))];
    foreach (var layer in layers)
    {
        for (var i = 0; i < frames * 2; i++)
        {
            var place = i / (2f * moment) - 0.5f + moments;
            layer[i] *= float.Lerp(gains[(int)place % moments], gains[((int)place + 1) % moments], place % 1);
        }
    }

    // The means over a passage around each moment. The piece repeats, so its ends meet.
    float[] Around(float[] values) =>
        [
            .. values.Select(
                (_, index) =>
                    Enumerable.Range(index - passage / 2 + moments, passage).Average(near => values[near % moments])
            ),
        ];
}

static float[] Trimmed(float[] samples, bool isNote)
{
    // What is a hundred times softer than the loudest moment is silence.
    var silence = samples.Max(Math.Abs) / 100;
    var first = Math.Max(0, Array.FindIndex(samples, value => Math.Abs(value) > silence) / 2 - 48) * 2;
    var last = Array.FindLastIndex(samples, value => Math.Abs(value) > silence) / 2 * 2;
    var heard = samples[first..last];
    var fade = (isNote ? Rate / 5 : Rate / 2) * 2;
    for (var i = 0; i < fade && i < heard.Length; i++)
        heard[^(i + 1)] *= i / (float)fade;
    return heard;
}

static double Figure(string report, string name) =>
    double.Parse(
        Regex.Match(report[report.LastIndexOf("Summary")..], name + @"\s+(-?[\d.]+)").Groups[1].Value,
        CultureInfo.InvariantCulture
    );

static string Run(string tool, string arguments)
{
    using var process = Process.Start(
        new ProcessStartInfo(tool, arguments) { RedirectStandardError = true, RedirectStandardOutput = true }
    )!;
    var errors = process.StandardError.ReadToEndAsync();
    var output = process.StandardOutput.ReadToEnd() + errors.Result;
    process.WaitForExit();
    return process.ExitCode == 0 ? output : throw new InvalidOperationException($"{tool} {arguments}\n{output}");
}

static string ThisFile([CallerFilePath] string path = "") => path;

/// <summary>A written score, played as people would: never quite together, each note shaped, high notes a little louder.</summary>
sealed class Performance
{
    readonly List<(double Time, byte[] Message)> events = [];
    readonly List<(double Beat, double SecondsPerBeat)> tempi = [(0, 0.5)];
    readonly int ticksPerBeat;

    public Performance(byte[] midi)
    {
        ticksPerBeat = midi[12] << 8 | midi[13];
        var tracks = Tracks(midi).Select(track => Read(track).ToList()).ToList();
        foreach (
            var (tick, message) in tracks.SelectMany(track => track).Where(entry => entry.Message is [0xFF, 0x51, ..])
        )
            tempi.Add((tick / (double)ticksPerBeat, (message[3] << 16 | message[4] << 8 | message[5]) / 1e6));
        tempi.Sort((a, b) => a.Beat.CompareTo(b.Beat));

        foreach (var (index, track) in tracks.Index())
            Play(track, new Random(index));
        CheckLengths(tracks);
    }

    /// <summary>To the end of the last bar, without what rings on.</summary>
    public double Seconds { get; private set; }

    /// <summary>One track in which a tick is a millisecond.</summary>
    public byte[] ToMidi()
    {
        var track = new List<byte>();
        var last = 0;
        foreach (var (time, message) in events.OrderBy(entry => entry.Time))
        {
            var now = (int)(time * 1000);
            Count(now - last);
            track.AddRange(message);
            last = now;
        }
        Count(4000);
        track.AddRange([0xFF, 0x2F, 0]);
        var length = track.Count;
        return
        [
            .. "MThd"u8,
            0,
            0,
            0,
            6,
            0,
            0,
            0,
            1,
            500 >> 8,
            500 & 0xFF,
            .. "MTrk"u8,
            (byte)(length >> 24),
            (byte)(length >> 16),
            (byte)(length >> 8),
            (byte)length,
            .. track,
        ];

        void Count(int ticks)
        {
            for (var shift = 21; shift > 0; shift -= 7)
            {
                if (ticks >> shift > 0)
                    track.Add((byte)(ticks >> shift & 0x7F | 0x80));
            }
            track.Add((byte)(ticks & 0x7F));
        }
    }

    void Play(List<(int Tick, byte[] Message)> track, Random chance)
    {
        const double unevenness = 0.007;
        var program = track.Select(entry => entry.Message).FirstOrDefault(message => message[0] >> 4 == 0xC)?[1] ?? 0;
        var isDrum = track.Exists(entry => entry.Message[0] == 0x99);
        var isSustained = !isDrum && program is (>= 16 and < 24) or (>= 40 and < 45) or (>= 48 and < 80);
        foreach (var (tick, message) in track.Where(entry => entry.Message[0] >> 4 is 0xB or 0xC))
            events.Add((TimeOf(tick), message));

        // A section of strings speaks late, and so begins early.
        var lead = program is 48 or 49 ? 0.05 : 0;
        var notes = Notes(track).ToList();
        if (notes.Count == 0)
            return;

        var middle = notes.Average(note => note.Key);
        var drift = 0.0;
        var ends = new Dictionary<byte, int>();
        foreach (var chord in notes.GroupBy(note => note.Start))
        {
            drift = 0.7 * drift + unevenness * Either(chance);
            var (start, end) = (TimeOf(chord.Key) - lead, TimeOf(chord.Max(note => note.End)));
            var spread = 0.0;
            foreach (var note in chord.OrderBy(note => note.Key))
            {
                var velocity = note.Velocity + 5 * Either(chance) + (isDrum ? 0 : 0.35 * (note.Key - middle));
                var at = Math.Max(0, start + 0.06 + drift + spread + (isSustained ? 0.004 * Either(chance) : 0));
                spread += isSustained ? 0 : 0.009;
                events.Add((at, [(byte)(0x90 | note.Channel), note.Key, (byte)Math.Clamp(velocity, 8, 126)]));

                // A key is let go before it is struck again: a late end would silence the new note.
                if (ends.TryGetValue(note.Key, out var last) && events[last].Time > at - 0.002)
                    events[last] = events[last] with { Time = at - 0.002 };

                // A string player's notes meet; a plucked one rings until the next.
                ends[note.Key] = events.Count;
                events.Add(
                    (
                        Math.Max(at + 0.05, TimeOf(note.End) + 0.06 + (isSustained ? 0.03 : 0)),
                        [(byte)(0x80 | note.Channel), note.Key, 0]
                    )
                );
            }
            if (isSustained)
                Shape(start, end, chord.First().Channel);
        }
    }

    // A held note opens and gives way again.
    void Shape(double start, double end, int channel)
    {
        const double step = 0.04;
        var length = end - start;
        var depth = Math.Clamp(length / 3, 0, 1) * 0.34;
        for (var time = 0.0; time < length; time += step)
        {
            var arc = Math.Sin(Math.PI * Math.Pow(time / length, 0.75));
            events.Add(
                (Math.Max(0, start + 0.06 + time), [(byte)(0xB0 | channel), 11, (byte)(122 * (1 - depth * (1 - arc)))])
            );
        }
    }

    void CheckLengths(List<List<(int Tick, byte[] Message)>> tracks)
    {
        var ends = tracks
            .Index()
            .Where(track => Notes(track.Item).Any())
            .Select(track => (track.Index, Beats: Math.Floor(4.0 * track.Item[^1].Tick / ticksPerBeat) / 4))
            .ToList();
        var longest = ends.Max(end => end.Beats);
        foreach (var (index, beats) in ends.Where(end => longest - end.Beats > 0.01))
            Console.WriteLine($"  Part {index} ends {longest - beats} beats early.");
        Seconds = TimeOf((int)Math.Round(longest * ticksPerBeat));
    }

    double TimeOf(int tick)
    {
        var beat = tick / (double)ticksPerBeat;
        var seconds = 0.0;
        for (var i = 0; i < tempi.Count && tempi[i].Beat < beat; i++)
        {
            var until = i + 1 < tempi.Count ? Math.Min(beat, tempi[i + 1].Beat) : beat;
            seconds += (until - tempi[i].Beat) * tempi[i].SecondsPerBeat;
        }
        return seconds;
    }

    static double Either(Random chance) => chance.NextDouble() + chance.NextDouble() - 1;

    static IEnumerable<(int Start, int End, int Channel, byte Key, byte Velocity)> Notes(
        List<(int Tick, byte[] Message)> track
    )
    {
        for (var i = 0; i < track.Count; i++)
        {
            if (track[i].Message is not [var status, var key, > 0 and var velocity] || status >> 4 != 9)
                continue;

            var end = track.FindIndex(
                i + 1,
                entry =>
                    entry.Message[1] == key
                    && (entry.Message[0] >> 4 == 8 || entry.Message is [_, _, 0] && entry.Message[0] >> 4 == 9)
            );
            yield return (track[i].Tick, track[end].Tick, status & 0xF, key, velocity);
        }
    }

    static IEnumerable<byte[]> Tracks(byte[] midi)
    {
        for (var at = 14; at < midi.Length; )
        {
            var length = midi[at + 4] << 24 | midi[at + 5] << 16 | midi[at + 6] << 8 | midi[at + 7];
            yield return midi[(at + 8)..(at + 8 + length)];
            at += 8 + length;
        }
    }

    static IEnumerable<(int Tick, byte[] Message)> Read(byte[] track)
    {
        var (at, tick, status) = (0, 0, (byte)0);
        while (at < track.Length)
        {
            tick += Number();
            if (track[at] >= 0x80)
                status = track[at++];
            if (status is 0xFF or 0xF0 or 0xF7)
            {
                byte[] kind = status == 0xFF ? [status, track[at++]] : [status];
                var length = Number();
                yield return (tick, [.. kind, (byte)length, .. track[at..(at + length)]]);
                at += length;
            }
            else
            {
                var length = status >> 4 is 0xC or 0xD ? 1 : 2;
                yield return (tick, [status, .. track[at..(at + length)]]);
                at += length;
            }
        }

        int Number()
        {
            var value = 0;
            do value = value << 7 | track[at] & 0x7F;
            while (track[at++] >= 0x80);
            return value;
        }
    }
}
