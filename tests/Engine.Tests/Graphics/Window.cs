/*
 * Runs test bodies one after another on a single background thread that owns a Game and its
 * graphics device. Run puts a body in the queue and waits for it, and its exception is thrown
 * again in the calling test. A body must not call Run itself, as it would wait for the thread it
 * occupies.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.ExceptionServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine.Tests;

/// <summary>A hidden window for tests that draw. Its graphics device belongs to one thread, so their bodies run there.</summary>
public static class Window
{
    /// <summary>
    /// Initialised once, so all tests share one thread and one device.
    /// </summary>
    static readonly BlockingCollection<Action<GraphicsDevice>> Work = Start();

    public static void Run(Action<GraphicsDevice> body)
    {
        var done = new TaskCompletionSource();
        Work.Add(device =>
        {
            try
            {
                body(device);
                done.SetResult();
            }
            catch (Exception e)
            {
                // Caught here so that a failed test does not end the thread the others need.
                done.SetException(e);
            }
        });
        try
        {
            done.Task.Wait();
        }
        catch (AggregateException e)
        {
            // Wait wraps the exception; this throws the inner one with its own stack trace.
            ExceptionDispatchInfo.Throw(e.InnerException!);
        }
    }

    static BlockingCollection<Action<GraphicsDevice>> Start()
    {
        var work = new BlockingCollection<Action<GraphicsDevice>>();
        var thread = new Thread(() =>
        {
            // Must come before the Game, which needs a display to open its window.
            if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("DISPLAY") is null or "") StartDisplay();
            using var game = new Game();
            using var manager = new GraphicsDeviceManager(game) { GraphicsProfile = GraphicsProfile.HiDef };
            // Sets the game up, which creates the device the bodies get.
            game.RunOneFrame();
            foreach (var body in work.GetConsumingEnumerable()) body(game.GraphicsDevice);
        });
        (thread.IsBackground, thread.Name) = (true, "Window");
        thread.Start();
        return work;
    }

    /// <summary>Machines without a screen get a virtual one that ends with the tests.</summary>
    static void StartDisplay()
    {
        var server = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1280x720x24 -nolisten tcp")
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => server.Kill();
        // The server writes its display number once it has chosen one, so reading the line also
        // waits for it: 99 becomes ":99".
        SetEnvironment("DISPLAY", ":" + server.StandardOutput.ReadLine(), 1);
    }

    // The window library reads the process's own environment, which .NET only copies.
    [System.Runtime.InteropServices.DllImport("libc", EntryPoint = "setenv")]
    static extern int SetEnvironment(string name, string value, int overwrite);
}
