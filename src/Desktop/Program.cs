using Wardens.Desktop;

return args switch
{
    ["play"] => Play.Run(),
    ["play", "--until", var step] => Play.Run(until: step),
    ["shot", var name, var file, .. var options] => Shot.Run(name, file, options),
    ["frames", var screen] => Frames.Run(screen),
    ["check"] => Check.Run(),
    ["gallery"] => Play.Run("Gallery"),
    ["gallery", var name] => Play.Run(name),
    ["check", "--missing"] => Check.Run(listMissing: true),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine("usage: wardens play | gallery [NAME] | check [--missing] | shot NAME out.png [--size 1280x720] [--at SECONDS] [--play MOTION] [--language ENG]");
    return 2;
}
