namespace QuillmoorGames.Velk.Game.Network;

/// <summary>Turns server failures into client exceptions, and counts the requests in flight.</summary>
public static partial class Utils
{
    /// <summary>Completes as <paramref name="source"/> does, with its failure converted.</summary>
    public static async Task ConvertExceptions(this Task source)
    {
        try
        {
            await source;
        }
        catch (Exception e) when (ConvertException(e) is var converted && converted != e)
        {
            throw converted;
        }
    }

    /// <inheritdoc cref="ConvertExceptions(Task)"/>
    public static async Task<T> ConvertExceptions<T>(this Task<T> source)
    {
        await ConvertExceptions((Task)source);
        return await source;
    }

    /// <summary>
    /// Goes on from what the server was asked for, or tells the player why that failed, even if the answer comes after they
    /// were told that there is none yet. Completes when they need not wait any longer.
    /// </summary>
    public static async Task Follow(this Task request, Action leadOn, Func<Exception, Task> tell)
    {
        try
        {
            await request;
            leadOn();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            if (failure is NoAnswerYet { WhatFollows: { } late })
                late.Follow(leadOn, tell).Forget();
            await tell(failure);
        }
    }

    /// <summary>Completes whatever becomes of the task, for what the player can do without.</summary>
    public static async Task WarnOnFailure(this Task task)
    {
        try
        {
            await task;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            GameLogger.Warning(error);
        }
    }

    /// <summary>Keeps <paramref name="property"/> raised by one for as long as the task runs.</summary>
    public static async Task WithCounter(this Task task, ReactiveProperty<int> property)
    {
        property.Value++;
        try
        {
            await task;
        }
        finally
        {
            property.Value--;
        }
    }

    /// <inheritdoc cref="WithCounter(Task, ReactiveProperty{int})"/>
    public static async Task<T> WithCounter<T>(this Task<T> task, ReactiveProperty<int> property)
    {
        await WithCounter((Task)task, property);
        return await task;
    }
}
